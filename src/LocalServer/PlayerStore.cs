using Microsoft.Data.Sqlite;

namespace Quillmoor.LocalServer;

/// <summary>
/// The players' data in one SQLite file. Reads and writes belong to the transaction that <see cref="Commit"/> ends;
/// what was committed survives a kill of the process and a loss of power.
/// </summary>
public sealed class PlayerStore : IDisposable
{
    private const string FileName = "server.db";

    private const string Schema = """
        PRAGMA journal_mode = WAL;
        CREATE TABLE IF NOT EXISTS players(uid TEXT PRIMARY KEY, aid TEXT, code TEXT UNIQUE, state TEXT NOT NULL) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS players_aid ON players(aid);
        CREATE TABLE IF NOT EXISTS preferences(uid TEXT, name TEXT, value TEXT NOT NULL, PRIMARY KEY(uid, name)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS world(name TEXT PRIMARY KEY, state TEXT NOT NULL) WITHOUT ROWID;
        """;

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
            using var command = connection.CreateCommand();
            command.CommandText = Schema + (waitsForDisk ? "PRAGMA synchronous = FULL" : "PRAGMA synchronous = NORMAL");
            command.ExecuteNonQuery();
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    public static PlayerStore InMemory() => new(":memory:", waitsForDisk: false);

    /// <summary>Opens the file in this folder. One that cannot be read is set aside and a new one begun.</summary>
    public static PlayerStore Open(string home, bool waitsForDisk = true, Action<string>? log = null)
    {
        Directory.CreateDirectory(home);
        var path = Path.Combine(home, FileName);
        try
        {
            return new PlayerStore(path, waitsForDisk);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is SQLitePCL.raw.SQLITE_NOTADB or SQLitePCL.raw.SQLITE_CORRUPT)
        {
            var aside = FreeName(path + ".unreadable");
            foreach (var ending in (string[])["", "-wal", "-shm"])
                if (File.Exists(path + ending))
                    File.Move(path + ending, aside + ending);
            log?.Invoke($"The players' data could not be read and was set aside as {Path.GetFileName(aside)}");
            return new PlayerStore(path, waitsForDisk);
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

    public IEnumerable<(string Name, string Value)> ReadPreferences(string uid)
    {
        using var reader = Prepare("SELECT name, value FROM preferences WHERE uid = $1", [uid]).ExecuteReader();
        while (reader.Read())
            yield return (reader.GetString(0), reader.GetString(1));
    }

    /// <summary>Returns when everything written since the last commit is on the disk. After an error nothing of it is kept.</summary>
    public void Commit()
    {
        if (!inTransaction)
            return;
        Command("COMMIT").ExecuteNonQuery();
        inTransaction = false;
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

    public void Dispose()
    {
        foreach (var command in commands.Values)
            command.Dispose();
        connection.Dispose();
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

    private static string FreeName(string path)
    {
        var free = path;
        for (var i = 2; File.Exists(free); i++)
            free = path + i;
        return free;
    }
}
