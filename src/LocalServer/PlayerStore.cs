using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Quillmoor.LocalServer;

/// <summary>
/// The tables with the players' data. Reads and writes belong to one transaction, which <see cref="Commit"/> ends. Committed data survives
/// a crash of the process and a power failure.
/// </summary>
public sealed class PlayerStore : IDisposable
{
    /// <summary>
    /// Creates the tables. Frequent checkpoints keep the write-ahead log small. The log soon has its final size, so that a disk that becomes full
    /// still accepts changes.
    /// </summary>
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

    /// <summary>The name under which the uid of the server's owner is stored.</summary>
    public const string OwnerName = "owner";

    private const int MaxUnusedPlayers = 100;

    private readonly Dictionary<string, SqliteCommand> commands = [];
    private bool inTransaction;

    /// <summary>Uses an open connection and disposes it. Creates missing tables.</summary>
    /// <param name="waitsForDisk">If false, a power failure may cost the last changes, but a crash does not.</param>
    /// <exception cref="SqliteException">The database is damaged or read-only.</exception>
    internal PlayerStore(SqliteConnection connection, bool waitsForDisk)
    {
        Connection = connection;
        try
        {
            if (SQLitePCL.raw.sqlite3_db_readonly(connection.Handle, "main") != 0)
                throw new SqliteException("The database is read-only", SQLitePCL.raw.SQLITE_READONLY);
            CreateTables(waitsForDisk);
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    internal SqliteConnection Connection { get; }

    internal static PlayerStore InMemory()
    {
        var connection = new SqliteConnection("Data Source=:memory:;Pooling=False");
        connection.Open();
        return new PlayerStore(connection, waitsForDisk: false);
    }

    public string? FindByAid(string aid) => Scalar("SELECT uid FROM players WHERE aid = $1", aid);

    public string? FindByCode(string code) => Scalar("SELECT uid FROM players WHERE code = $1", code);

    public string? ReadPlayer(string uid) => Scalar("SELECT state FROM players WHERE uid = $1", uid);

    public void WritePlayer(string uid, string? aid, string code, string state) => Execute(
        "INSERT INTO players VALUES($1, $2, $3, $4) ON CONFLICT(uid) DO UPDATE SET aid = $2, code = $3, state = $4", uid, aid, code, state);

    /// <summary>
    /// Deletes players without a record, except the last hundred and the owner of the server. They have never played, because a game stores
    /// its record soon after the first login.
    /// </summary>
    public void DeleteUnusedPlayers() => Execute(
        // DISTINCT makes SQLite list all uids in one pass. Otherwise it searches for each uid, and a search reads large values completely.
        """
        DELETE FROM players WHERE uid IN (
            SELECT uid FROM players WHERE uid NOT IN (SELECT DISTINCT uid FROM preferences)
            AND NOT EXISTS (SELECT 1 FROM world WHERE name = $1 AND state = json_quote(uid))
            ORDER BY json_extract(state, '$.LastLoginAt') DESC LIMIT -1 OFFSET CAST($2 AS INTEGER))
        """, OwnerName, MaxUnusedPlayers.ToString(CultureInfo.InvariantCulture));

    public int CountPlayers() => Convert.ToInt32(Command("SELECT COUNT(*) FROM players").ExecuteScalar(), CultureInfo.InvariantCulture);

    /// <summary>Returns data that does not belong to a player.</summary>
    public string? ReadWorld(string name) => Scalar("SELECT state FROM world WHERE name = $1", name);

    public void WriteWorld(string name, string state) =>
        Execute("INSERT INTO world VALUES($1, $2) ON CONFLICT(name) DO UPDATE SET state = $2", name, state);

    public string? ReadPreference(string uid, string name) =>
        Scalar("SELECT value FROM preferences WHERE uid = $1 AND name = $2", uid, name);

    public void WritePreference(string uid, string name, string value) => Execute(
        "INSERT INTO preferences VALUES($1, $2, $3) ON CONFLICT(uid, name) DO UPDATE SET value = $3", uid, name, value);

    /// <summary>Returns the total number of characters in a player's record, without one member.</summary>
    public long SizeOfPreferences(string uid, string except) => (long)Prepare(
        "SELECT IFNULL(SUM(LENGTH(value)), 0) FROM preferences WHERE uid = $1 AND name <> $2", [uid, except]).ExecuteScalar()!;

    public IEnumerable<(string Name, string Value)> ReadPreferences(string uid)
    {
        using var reader = Prepare("SELECT name, value FROM preferences WHERE uid = $1", [uid]).ExecuteReader();
        while (reader.Read())
            yield return (reader.GetString(0), reader.GetString(1));
    }

    /// <summary>Saves all changes and returns true, or returns false if there are none. After an error no change is saved.</summary>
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

    public void Dispose()
    {
        foreach (var command in commands.Values)
            command.Dispose();
        Connection.Dispose();
    }

    /// <summary>Replaces everything in this store with the data of another database. Returns false if that one is damaged or cannot be read.</summary>
    internal bool TryLoad(SqliteConnection other)
    {
        try
        {
            other.BackupDatabase(Connection);
            CreateTables(waitsForDisk: false);
            return true;
        }
        catch (SqliteException)
        {
            return false;
        }
    }

    /// <summary>Copies the readable rows that this store does not have from another database, and commits them.</summary>
    internal void AddMissingRows(SqliteConnection other)
    {
        // A damaged page ends the query. Each table is therefore read forwards and backwards.
        foreach (var order in (string[])["ASC", "DESC"])
        {
            Copy($"SELECT uid, aid, code, state FROM players WHERE json_valid(state) ORDER BY uid {order}", "players VALUES($1, $2, $3, $4)");
            Copy($"SELECT uid, name, value FROM preferences WHERE json_valid(value) ORDER BY uid {order}, name {order}", "preferences VALUES($1, $2, $3)");
            Copy($"SELECT name, state FROM world WHERE json_valid(state) ORDER BY name {order}", "world VALUES($1, $2)");
        }
        Commit();

        void Copy(string select, string target)
        {
            var rows = new List<string?[]>();
            try
            {
                other.Open();
                using var command = other.CreateCommand();
                command.CommandText = select;
                using var reader = command.ExecuteReader();
                while (reader.Read())
                    rows.Add([.. Enumerable.Range(0, reader.FieldCount).Select(i => reader[i] as string)]);
            }
            catch (SqliteException)
            {
                // The rows before the damaged page have been read.
            }
            rows.ForEach(row => Execute("INSERT OR IGNORE INTO " + target, row));
        }
    }

    private void CreateTables(bool waitsForDisk)
    {
        using var command = Connection.CreateCommand();
        command.CommandText = Schema + (waitsForDisk ? "PRAGMA synchronous = FULL" : "PRAGMA synchronous = NORMAL");
        command.ExecuteNonQuery();
        command.CommandText = DamageSearch;
        if (command.ExecuteScalar() is string damage)
            throw new SqliteException(damage, SQLitePCL.raw.SQLITE_CORRUPT);
    }

    private string? Scalar(string sql, params string?[] values) => Prepare(sql, values).ExecuteScalar() as string;

    private void Execute(string sql, params string?[] values) => Prepare(sql, values).ExecuteNonQuery();

    private SqliteCommand Prepare(string sql, string?[] values)
    {
        // Takes the write lock at once, so that two servers can share a file without losing changes.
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
        command = Connection.CreateCommand();
        command.CommandText = sql;
        return commands[sql] = command;
    }
}
