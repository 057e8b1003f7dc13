using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Quillmoor.LocalServer;

/// <summary>
/// The players' data in one SQLite file. Reads and writes belong to the transaction that <see cref="Commit"/> ends;
/// what was committed survives a kill of the process and a loss of power.
/// </summary>
public sealed class PlayerStore : IDisposable
{
    private const string FileName = "server.db";
    private const string Aside = ".unreadable";
    private const string LastStart = ".last";
    private const string Mended = ".new";

    /// <summary>The log is soon as long as it gets, so that a disk that is full later still takes changes.</summary>
    private const string Schema = """
        PRAGMA journal_mode = WAL;
        PRAGMA wal_autocheckpoint = 16;
        CREATE TABLE IF NOT EXISTS players(uid TEXT PRIMARY KEY, aid TEXT, code TEXT UNIQUE, state TEXT NOT NULL) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS players_aid ON players(aid);
        CREATE TABLE IF NOT EXISTS preferences(uid TEXT, name TEXT, value TEXT NOT NULL, PRIMARY KEY(uid, name)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS world(name TEXT PRIMARY KEY, state TEXT NOT NULL) WITHOUT ROWID;
        """;

    private const string DamageSearch = """
        SELECT quick_check FROM pragma_quick_check WHERE quick_check <> 'ok' UNION ALL
        SELECT 'player' FROM players WHERE NOT json_valid(state) UNION ALL
        SELECT 'preference' FROM preferences WHERE NOT json_valid(value) UNION ALL
        SELECT 'world' FROM world WHERE NOT json_valid(state)
        """;

    /// <summary>
    /// How to read a file where nothing can be written: with the changes that a killed server left in its log, which a full disk allows;
    /// the same on a disk that cannot be written; and a file without such changes as one that stands still.
    /// </summary>
    private static readonly (string Source, string Before)[] WaysToRead =
        [("{0};Mode=ReadWrite", "PRAGMA locking_mode = EXCLUSIVE"), ("{0};Mode=ReadOnly", ""), ("{0}?immutable=1;Mode=ReadOnly", "")];

    private readonly SqliteConnection connection;
    private readonly Dictionary<string, SqliteCommand> commands = [];
    private bool inTransaction;

    private PlayerStore(string source, bool waitsForDisk)
    {
        var settings = new SqliteConnectionStringBuilder { DataSource = source, Pooling = false, DefaultTimeout = 5 };
        connection = new SqliteConnection(settings.ToString());
        try
        {
            connection.Open();
            if (File.Exists(source))
                HideFromOthers(source);
            if (SQLitePCL.raw.sqlite3_db_readonly(connection.Handle, "main") != 0)
                throw new SqliteException("Nothing can be written", SQLitePCL.raw.SQLITE_READONLY);
            MakeTables(waitsForDisk);
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>Its file was damaged, so that some of what players won may be missing.</summary>
    public bool MayLack { get; private set; }

    /// <summary>There is a file that could not be read, so that players may exist whom this store does not know.</summary>
    public bool LacksFile { get; private set; }

    /// <summary>Begins with what lies in this folder and writes nothing there.</summary>
    public static PlayerStore InMemory(string? home = null)
    {
        var store = new PlayerStore(":memory:", waitsForDisk: false);
        if (home == null)
            return store;
        var path = Path.Combine(home, FileName);
        if ((Path.Exists(path) || HomeFolder.IsHidden(path)) && !store.TryRead(path))
            return Lacking(store);
        if (store.CountPlayers() > 0 || !File.Exists(path + LastStart))
            return store;
        store.MayLack = true;
        return store.TryRead(path + LastStart) ? store : Lacking(store);
    }

    /// <summary>Goes on with all that another store has committed.</summary>
    public static PlayerStore InMemory(PlayerStore other, string home)
    {
        var store = new PlayerStore(":memory:", waitsForDisk: false) { MayLack = other.MayLack, LacksFile = other.LacksFile };
        if (store.TryTake(other.connection))
            return store;
        store.Dispose();
        return InMemory(home);
    }

    /// <summary>
    /// Opens the file in this folder. A damaged one is set aside, and a new one begun with what can still be read. What is missing then comes
    /// from the copy that the last start made.
    /// </summary>
    public static PlayerStore Open(string home, bool waitsForDisk = true, Action<string>? log = null)
    {
        Directory.CreateDirectory(home);
        var path = Path.Combine(home, FileName);
        if (Directory.Exists(path))
            Directory.Move(path, FreeName(path + Aside));
        // The last start was killed between the two moves that mend a damaged file.
        if (!File.Exists(path) && File.Exists(path + Mended))
            File.Move(path + Mended, path);
        var copy = path + LastStart;
        var store = OpenReadable(path, waitsForDisk, log, out var isWhole);
        try
        {
            if ((isWhole && store.CountPlayers() > 0) || !File.Exists(copy))
                store.TryCopyTo(copy, log);
            else if (store.TakeOver(copy) is > 0 and var players)
            {
                store.MayLack = true;
                log?.Invoke($"The copy of the last start was read; the server knows {players} players now");
            }
            return store;
        }
        catch
        {
            store.Dispose();
            throw;
        }
    }

    private void MakeTables(bool waitsForDisk)
    {
        using var command = connection.CreateCommand();
        command.CommandText = Schema + (waitsForDisk ? "PRAGMA synchronous = FULL" : "PRAGMA synchronous = NORMAL");
        command.ExecuteNonQuery();
        command.CommandText = DamageSearch;
        if (command.ExecuteScalar() is string damage)
            throw new SqliteException(damage, SQLitePCL.raw.SQLITE_CORRUPT);
    }

    private static PlayerStore Lacking(PlayerStore halfRead)
    {
        halfRead.Dispose();
        return new PlayerStore(":memory:", waitsForDisk: false) { LacksFile = true };
    }

    private static PlayerStore OpenReadable(string path, bool waitsForDisk, Action<string>? log, out bool isWhole)
    {
        isWhole = true;
        try
        {
            return new PlayerStore(path, waitsForDisk);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is SQLitePCL.raw.SQLITE_NOTADB or SQLitePCL.raw.SQLITE_CORRUPT)
        {
            isWhole = false;
            var players = Mend(path, out var aside);
            log?.Invoke($"The players' data was damaged and set aside as {Path.GetFileName(aside)}; {players} players could be kept");
            return new PlayerStore(path, waitsForDisk) { MayLack = true };
        }
    }

    /// <summary>The damaged file keeps its place until another one is whole: there may be no room for that yet.</summary>
    private static int Mend(string path, out string aside)
    {
        int players;
        string[] besides = ["-wal", "-shm", ""];
        foreach (var ending in besides)
            File.Delete(path + Mended + ending);
        using (var mended = new PlayerStore(path + Mended, waitsForDisk: true))
            players = mended.TakeOver(path);
        aside = FreeName(path + Aside);
        foreach (var ending in besides)
            if (File.Exists(path + ending))
                File.Move(path + ending, aside + ending);
        File.Move(path + Mended, path);
        return players;
    }

    /// <summary>Another program has the file in this folder open.</summary>
    public static bool IsInUse(string home)
    {
        var path = Path.Combine(home, FileName);
        if (!File.Exists(path))
            return false;
        try
        {
            using var file = new SqliteConnection($"Data Source={path};Mode=ReadWrite;Pooling=False;Default Timeout=1");
            file.Open();
            using var command = file.CreateCommand();
            command.CommandText = "PRAGMA locking_mode = EXCLUSIVE";
            command.ExecuteNonQuery();
            command.CommandText = "BEGIN IMMEDIATE";
            command.ExecuteNonQuery();
            return false;
        }
        catch (SqliteException error)
        {
            return error.SqliteErrorCode is SQLitePCL.raw.SQLITE_BUSY or SQLitePCL.raw.SQLITE_LOCKED;
        }
    }

    public string? FindByAid(string aid) => Scalar("SELECT uid FROM players WHERE aid = $1", aid);

    public string? FindByCode(string code) => Scalar("SELECT uid FROM players WHERE code = $1", code);

    public string? ReadPlayer(string uid) => Scalar("SELECT state FROM players WHERE uid = $1", uid);

    public void WritePlayer(string uid, string? aid, string code, string state) => Execute(
        "INSERT INTO players VALUES($1, $2, $3, $4) ON CONFLICT(uid) DO UPDATE SET aid = $2, code = $3, state = $4", uid, aid, code, state);

    public string? ReadWorld(string name) => Scalar("SELECT state FROM world WHERE name = $1", name);

    public void WriteWorld(string name, string state) =>
        Execute("INSERT INTO world VALUES($1, $2) ON CONFLICT(name) DO UPDATE SET state = $2", name, state);

    public string? ReadPreference(string uid, string name) =>
        Scalar("SELECT value FROM preferences WHERE uid = $1 AND name = $2", uid, name);

    public void WritePreference(string uid, string name, string value) => Execute(
        "INSERT INTO preferences VALUES($1, $2, $3) ON CONFLICT(uid, name) DO UPDATE SET value = $3", uid, name, value);

    /// <summary>The characters of all values but one.</summary>
    public long SizeOfPreferences(string uid, string except) => (long)Prepare(
        "SELECT IFNULL(SUM(LENGTH(value)), 0) FROM preferences WHERE uid = $1 AND name <> $2", [uid, except]).ExecuteScalar()!;

    public IEnumerable<(string Name, string Value)> ReadPreferences(string uid)
    {
        using var reader = Prepare("SELECT name, value FROM preferences WHERE uid = $1", [uid]).ExecuteReader();
        while (reader.Read())
            yield return (reader.GetString(0), reader.GetString(1));
    }

    /// <summary>Returns when everything written since the last commit is on the disk; false when there was nothing. After an error nothing of it is kept.</summary>
    public bool Commit()
    {
        if (!inTransaction)
            return false;
        Command("COMMIT").ExecuteNonQuery();
        inTransaction = false;
        return true;
    }

    public void Rollback()
    {
        try
        {
            if (inTransaction)
                Command("ROLLBACK").ExecuteNonQuery();
        }
        catch (SqliteException)
        {
            // Some errors have already ended the transaction.
        }
        inTransaction = false;
    }

    /// <summary>Puts everything into the file in this folder, or nothing. Players of a file that was not read stay as they are.</summary>
    public void SaveTo(string home)
    {
        using var target = Open(home);
        if (LacksFile)
            target.TakeRows(connection);
        else
            connection.BackupDatabase(target.connection);
    }

    public void Dispose()
    {
        foreach (var command in commands.Values)
            command.Dispose();
        connection.Dispose();
    }

    /// <summary>Takes a file as it is, whole or not at all.</summary>
    private bool TryRead(string path)
    {
        var name = new Uri(Path.GetFullPath(path)).AbsoluteUri;
        var hasLog = new FileInfo(path + "-wal") is { Exists: true, Length: > 0 };
        foreach (var (source, before) in hasLog ? WaysToRead[..^1] : WaysToRead)
        {
            try
            {
                using var file = new SqliteConnection($"Data Source={string.Format(CultureInfo.InvariantCulture, source, name)};Pooling=False;Default Timeout=1");
                file.Open();
                using var command = file.CreateCommand();
                command.CommandText = before;
                if (before.Length > 0)
                    command.ExecuteNonQuery();
                if (TryTake(file))
                    return true;
            }
            catch (SqliteException)
            {
                // The next way may do.
            }
        }
        return false;
    }

    private bool TryTake(SqliteConnection other)
    {
        try
        {
            other.BackupDatabase(connection);
            MakeTables(waitsForDisk: false);
            return true;
        }
        catch (SqliteException)
        {
            return false;
        }
    }

    /// <summary>Copies the readable rows of another file and answers how many players there are now.</summary>
    private int TakeOver(string path)
    {
        // A file that no log belongs to needs no right to write, once it is said to stand still.
        var source = new Uri(Path.GetFullPath(path)).AbsoluteUri + (File.Exists(path + "-wal") ? "" : "?immutable=1");
        using var old = new SqliteConnection($"Data Source={source};Mode=ReadOnly;Pooling=False");
        return TakeRows(old);
    }

    /// <summary>Copies what this store lacks and answers how many players it knows then.</summary>
    private int TakeRows(SqliteConnection old)
    {
        // A damaged place ends a walk through the rows, so that each table is walked from both ends.
        foreach (var order in (string[])["ASC", "DESC"])
        {
            Copy($"SELECT uid, aid, code, state FROM players WHERE json_valid(state) ORDER BY uid {order}", "players VALUES($1, $2, $3, $4)");
            Copy($"SELECT uid, name, value FROM preferences WHERE json_valid(value) ORDER BY uid {order}, name {order}", "preferences VALUES($1, $2, $3)");
            Copy($"SELECT name, state FROM world WHERE json_valid(state) ORDER BY name {order}", "world VALUES($1, $2)");
        }
        Commit();
        return CountPlayers();

        void Copy(string select, string target)
        {
            var rows = new List<string?[]>();
            try
            {
                old.Open();
                using var command = old.CreateCommand();
                command.CommandText = select;
                using var reader = command.ExecuteReader();
                while (reader.Read())
                    rows.Add([.. Enumerable.Range(0, reader.FieldCount).Select(i => reader[i] as string)]);
            }
            catch (SqliteException)
            {
                // What lies behind this place is lost.
            }
            rows.ForEach(row => Execute("INSERT OR IGNORE INTO " + target, row));
        }
    }

    private int CountPlayers() => Convert.ToInt32(Command("SELECT COUNT(*) FROM players").ExecuteScalar(), CultureInfo.InvariantCulture);

    private void TryCopyTo(string path, Action<string>? log)
    {
        var beside = path + ".new";
        try
        {
            File.Delete(beside);
            using var command = connection.CreateCommand();
            command.CommandText = "VACUUM INTO $1";
            command.Parameters.AddWithValue("$1", beside);
            command.ExecuteNonQuery();
            HideFromOthers(beside);
            File.Move(beside, path, overwrite: true);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            log?.Invoke($"The players' data has no fresh copy: {error.Message}");
        }
    }

    private string? Scalar(string sql, params string?[] values) => Prepare(sql, values).ExecuteScalar() as string;

    private void Execute(string sql, params string?[] values) => Prepare(sql, values).ExecuteNonQuery();

    private SqliteCommand Prepare(string sql, string?[] values)
    {
        // Taking the write lock at once lets two servers share a file without losing each other's changes.
        if (!inTransaction)
            Command("BEGIN IMMEDIATE").ExecuteNonQuery();
        inTransaction = true;
        var command = Command(sql);
        command.Parameters.Clear();
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue("$" + (i + 1), (object?)values[i] ?? DBNull.Value);
        return command;
    }

    private SqliteCommand Command(string sql)
    {
        if (commands.TryGetValue(sql, out var command))
            return command;
        command = connection.CreateCommand();
        command.CommandText = sql;
        return commands[sql] = command;
    }

    private static void HideFromOthers(string path)
    {
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
    }

    private static string FreeName(string path)
    {
        var free = path;
        for (var i = 2; Path.Exists(free); i++)
            free = path + i;
        return free;
    }
}
