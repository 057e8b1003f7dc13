using Microsoft.Data.Sqlite;

namespace Quillmoor.LocalServer;

/// <summary>The players' data on the disk, or in memory for as long as the disk takes nothing.</summary>
internal sealed class StoreKeeper : IDisposable
{
    private const long LeastRoom = 256 * 1024;
    private static readonly TimeSpan RetryTime = TimeSpan.FromSeconds(30);
    private readonly string? home;
    private readonly bool waitsForDisk;
    private readonly Action<string> log;
    private DateTimeOffset nextTry;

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
            Store = GoToMemory(error);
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
        var failing = Store;
        Store = GoToMemory(error);
        failing.Dispose();
        return true;
    }

    /// <summary>Looks now and then whether the disk takes the data again.</summary>
    public void Tick(DateTimeOffset now)
    {
        if (IsKept || now < nextTry)
            return;
        nextTry = now + RetryTime;
        TryReturn();
    }

    public void Dispose()
    {
        if (!IsKept)
            TryReturn();
        Store.Dispose();
    }

    private PlayerStore GoToMemory(Exception error)
    {
        IsKept = false;
        IsDiskFull = error is SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_FULL } || HasNoRoom();
        log($"The players' data is not kept: {(IsDiskFull ? "the disk is full" : error.GetType().Name)}");
        return PlayerStore.InMemory(home);
    }

    private bool HasNoRoom()
    {
        try
        {
            return new DriveInfo(home!).AvailableFreeSpace < LeastRoom;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return false;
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
