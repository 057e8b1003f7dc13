using Microsoft.Data.Sqlite;

namespace Quillmoor.LocalServer;

/// <summary>The players' data on the disk, or in memory for as long as the disk takes nothing.</summary>
internal sealed class StoreKeeper : IDisposable
{
    private const long LeastRoom = 256 * 1024;
    private static readonly TimeSpan RetryTime = TimeSpan.FromMinutes(1);
    private readonly string? home;
    private readonly bool waitsForDisk;
    private readonly Action<string> log;
    private DateTimeOffset nextTry;
    private bool hasRoom;

    public StoreKeeper(string? home, bool waitsForDisk, Action<string> log)
    {
        this.home = home;
        this.waitsForDisk = waitsForDisk;
        this.log = log;
        try
        {
            Store = home == null ? PlayerStore.InMemory() : PlayerStore.Open(home, waitsForDisk, log);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            GoToMemory(error);
            Store = PlayerStore.InMemory(home);
            if (Store.LacksFile)
                log("The players' data cannot be read; whoever is in there has to wait");
        }
    }

    public PlayerStore Store { get; private set; }

    /// <summary>Whether the players' data outlives the server, as they expect.</summary>
    public bool IsKept { get; private set; } = true;

    public bool IsDiskFull { get; private set; }

    /// <summary>Goes on without the disk when it is the disk that fails, and then answers true. What was not committed is lost.</summary>
    public bool TakeFailure(SqliteException error)
    {
        if (home == null || !IsKept || error.SqliteErrorCode is not (SQLitePCL.raw.SQLITE_FULL or SQLitePCL.raw.SQLITE_IOERR or SQLitePCL.raw.SQLITE_READONLY))
            return false;
        GoToMemory(error);
        var failing = Store;
        Store = PlayerStore.InMemory(failing, home);
        failing.Dispose();
        return true;
    }

    /// <summary>Tries now and then, and as soon as there is room, whether the disk takes the data again. True when the players have to hear that it does not.</summary>
    public bool Tick(DateTimeOffset now)
    {
        if (IsKept)
            return false;
        var hadRoom = hasRoom;
        hasRoom = HasRoom();
        // A try that lies further ahead was planned while the clock was.
        var isDue = now >= nextTry || nextTry > now + RetryTime;
        if (isDue || (hasRoom && !hadRoom))
            TryReturn();
        if (!isDue)
            return false;
        var isFirst = nextTry == default;
        nextTry = now + RetryTime;
        return !IsKept && !isFirst;
    }

    /// <summary>Whoever changes something is not left to the next look.</summary>
    public void Commit()
    {
        if (Store.Commit() && !IsKept && HasRoom())
            TryReturn();
    }

    public void Dispose()
    {
        if (!IsKept)
            TryReturn();
        Store.Dispose();
    }

    private void GoToMemory(Exception error)
    {
        IsKept = false;
        nextTry = default;
        hasRoom = HasRoom();
        IsDiskFull = error is SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_FULL } || !hasRoom;
        log($"The players' data is not kept: {(IsDiskFull ? "the disk is full" : error.GetType().Name)}");
    }

    private bool HasRoom()
    {
        try
        {
            return new DriveInfo(home!).AvailableFreeSpace >= LeastRoom;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return true;
        }
    }

    private void TryReturn()
    {
        try
        {
            Store.SaveTo(home!);
            var kept = PlayerStore.Open(home!, waitsForDisk, log);
            Store.Dispose();
            (Store, IsKept) = (kept, true);
            log("The players' data is kept again");
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            // Not yet.
        }
    }
}
