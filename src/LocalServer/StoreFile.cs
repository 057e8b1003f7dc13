using Microsoft.Data.Sqlite;

namespace Quillmoor.LocalServer;

/// <summary>The state of the data after it was read.</summary>
internal enum StoreHealth
{
    Complete,

    /// <summary>The file was damaged, so that some of the players' progress may be missing.</summary>
    Damaged,

    /// <summary>The file cannot be read yet. It may contain players that the store does not have.</summary>
    Unreadable,
}

/// <summary>The database file in the home folder and its backup copy of the last start. Repairs a damaged file.</summary>
internal sealed class StoreFile(string home, bool waitsForDisk = true, Action<string>? log = null)
{
    private const string FileName = "server.db";
    private const string ExclusiveLock = "PRAGMA locking_mode = EXCLUSIVE";
    private const string Immutable = "?immutable=1";

    /// <summary>
    /// Ways to open a database on a disk that rejects writes, in the order in which they are tried.
    /// 1. Read-write with an exclusive lock: reads the write-ahead log of a killed server, works on a full disk.
    /// 2. Read-only: the same on a read-only disk.
    /// 3. Immutable: only for a database without a log.
    /// </summary>
    private static readonly (SqliteOpenMode Mode, string Query, string Pragma)[] ReadModes =
    [
        (SqliteOpenMode.ReadWrite, "", ExclusiveLock),
        (SqliteOpenMode.ReadOnly, "", ""),
        (SqliteOpenMode.ReadOnly, Immutable, ""),
    ];

    /// <summary>Endings of the files that belong to a database, and of the database itself.</summary>
    private static readonly string[] Parts = ["-wal", "-shm", ""];

    private readonly string path = Path.Combine(home, FileName);

    private string BackupPath => path + ".last";

    private string RepairedPath => path + ".new";

    private string UnreadablePath => path + ".unreadable";

    /// <summary>Returns true if another program uses the file.</summary>
    public static bool IsInUse(string home)
    {
        var path = Path.Combine(home, FileName);
        if (!File.Exists(path))
            return false;
        try
        {
            using var connection = Connect(path, SqliteOpenMode.ReadWrite);
            connection.Open();
            Run(connection, ExclusiveLock);
            Run(connection, "BEGIN IMMEDIATE");
            return false;
        }
        catch (SqliteException error)
        {
            return error.SqliteErrorCode is SQLitePCL.raw.SQLITE_BUSY or SQLitePCL.raw.SQLITE_LOCKED;
        }
    }

    /// <summary>Opens the file, or creates it. Rows that are lost come from the backup copy.</summary>
    public (PlayerStore Store, StoreHealth Health) Open()
    {
        Directory.CreateDirectory(home);
        if (Directory.Exists(path))
            Directory.Move(path, FreeName(UnreadablePath));
        // The last start was killed between the two moves of a repair.
        if (!File.Exists(path) && File.Exists(RepairedPath))
            File.Move(RepairedPath, path);
        var (store, health) = OpenOrRepair();
        try
        {
            if (health == StoreHealth.Complete && store.CountPlayers() > 0)
            {
                store.DeleteUnusedPlayers();
                store.Commit();
                TryBackUp(store);
            }
            else if (!File.Exists(BackupPath))
            {
                TryBackUp(store);
            }
            else if (AddMissingRows(store, BackupPath) is > 0 and var players)
            {
                health = StoreHealth.Damaged;
                log?.Invoke($"The backup copy of the players' data was read; there are {players} players now");
            }
            return (store, health);
        }
        catch
        {
            store.Dispose();
            throw;
        }
    }

    /// <summary>Reads the file, or its backup copy, into memory. Writes nothing to the disk.</summary>
    public (PlayerStore Store, StoreHealth Health) Read()
    {
        var store = PlayerStore.InMemory();
        if ((Path.Exists(path) || HomeFolder.IsHidden(path)) && !TryLoad(store, path))
            return Unreadable();
        if (store.CountPlayers() > 0 || !File.Exists(BackupPath))
            return (store, StoreHealth.Complete);
        return TryLoad(store, BackupPath) ? (store, StoreHealth.Damaged) : Unreadable();

        (PlayerStore, StoreHealth) Unreadable()
        {
            store.Dispose();
            return (PlayerStore.InMemory(), StoreHealth.Unreadable);
        }
    }

    /// <summary>Copies a store into the file atomically. Players that the store does not have because they could not be read stay in the file.</summary>
    public void Save(PlayerStore store, StoreHealth health)
    {
        using var file = Open().Store;
        if (health == StoreHealth.Unreadable)
            file.AddMissingRows(store.Connection);
        else
            store.Connection.BackupDatabase(file.Connection);
    }

    /// <summary>
    /// Leaves an empty log next to the closed database. If the home folder is then copied over that of a killed server, it also replaces the
    /// log there, which SQLite would apply to the copied database.
    /// </summary>
    public void LeaveEmptyLog()
    {
        try
        {
            // Keeps an existing log, because another server may use it.
            File.AppendAllText(path + "-wal", "");
            RestrictToOwner(path + "-wal");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The database is complete without it.
        }
    }

    private (PlayerStore Store, StoreHealth Health) OpenOrRepair()
    {
        try
        {
            return (OpenDatabase(path), StoreHealth.Complete);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is SQLitePCL.raw.SQLITE_NOTADB or SQLitePCL.raw.SQLITE_CORRUPT)
        {
            var players = Repair(out var aside);
            log?.Invoke($"The players' data was damaged and set aside as {Path.GetFileName(aside)}; {players} players were recovered");
            return (OpenDatabase(path), StoreHealth.Damaged);
        }
    }

    private PlayerStore OpenDatabase(string file)
    {
        var connection = Connect(file, SqliteOpenMode.ReadWriteCreate, timeout: 5);
        connection.Open();
        if (File.Exists(file))
            RestrictToOwner(file);
        return new PlayerStore(connection, waitsForDisk);
    }

    /// <summary>
    /// Copies the readable rows into a new database, then swaps the files. Returns the number of players. The damaged file is not moved
    /// earlier, because the disk may be too full for the copy.
    /// </summary>
    private int Repair(out string aside)
    {
        int players;
        foreach (var part in Parts)
            File.Delete(RepairedPath + part);
        using (var repaired = OpenDatabase(RepairedPath))
            players = AddMissingRows(repaired, path);
        aside = FreeName(UnreadablePath);
        foreach (var part in Parts)
            if (File.Exists(path + part))
                File.Move(path + part, aside + part);
        File.Move(RepairedPath, path);
        return players;
    }

    private void TryBackUp(PlayerStore store)
    {
        var unfinished = BackupPath + ".new";
        try
        {
            File.Delete(unfinished);
            using var command = store.Connection.CreateCommand();
            command.CommandText = "VACUUM INTO $1";
            command.Parameters.AddWithValue("$1", unfinished);
            command.ExecuteNonQuery();
            RestrictToOwner(unfinished);
            File.Move(unfinished, BackupPath, overwrite: true);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            log?.Invoke($"The players' data has no new backup copy: {error.Message}");
        }
    }

    /// <summary>Replaces the store's data with that of a file. Returns false if the file is damaged or cannot be read.</summary>
    private static bool TryLoad(PlayerStore store, string file)
    {
        foreach (var (mode, query, pragma) in HasLog(file) ? ReadModes[..^1] : ReadModes)
        {
            try
            {
                using var connection = Connect(UriOf(file) + query, mode);
                connection.Open();
                if (pragma.Length > 0)
                    Run(connection, pragma);
                if (store.TryLoad(connection))
                    return true;
            }
            catch (SqliteException)
            {
                // Try the next mode.
            }
        }
        return false;
    }

    /// <summary>Copies the readable rows that the store does not have from a file. Returns the number of players in the store.</summary>
    private static int AddMissingRows(PlayerStore store, string file)
    {
        // SQLite can read a file without a log although its folder is read-only, but only if it is declared immutable.
        using var connection = Connect(UriOf(file) + (HasLog(file) ? "" : Immutable), SqliteOpenMode.ReadOnly);
        store.AddMissingRows(connection);
        return store.CountPlayers();
    }

    private static bool HasLog(string file) => new FileInfo(file + "-wal") is { Exists: true, Length: > 0 };

    private static SqliteConnection Connect(string source, SqliteOpenMode mode, int timeout = 1) =>
        new(new SqliteConnectionStringBuilder { DataSource = source, Mode = mode, Pooling = false, DefaultTimeout = timeout }.ToString());

    private static void Run(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    private static string UriOf(string file) => new Uri(Path.GetFullPath(file)).AbsoluteUri;

    private static void RestrictToOwner(string file)
    {
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
    }

    private static string FreeName(string name)
    {
        var free = name;
        for (var i = 2; Path.Exists(free); i++)
            free = name + i;
        return free;
    }
}
