using Microsoft.Data.Sqlite;

namespace Quillmoor.LocalServer;

/// <summary>Keeps the players' data on the disk. Falls back to memory if the disk rejects writes, until it accepts them again.</summary>
internal sealed class StoreFallback : IDisposable
{
    private const long MinFreeSpace = 256 * 1024;
    private static readonly TimeSpan RetryTime = TimeSpan.FromMinutes(1);
    private readonly string? home;
    private readonly StoreFile? file;
    private readonly Action<string> log;
    private DateTimeOffset nextRetry;
    private bool hasSpace;

    /// <param name="home">The folder of the database. If null, the data is lost when the server stops.</param>
    public StoreFallback(string? home, bool waitsForDisk, Action<string> log)
    {
        this.home = home;
        this.log = log;
        if (home == null)
        {
            Store = PlayerStore.InMemory();
            return;
        }
        file = new StoreFile(home, waitsForDisk, log);
        try
        {
            (Store, Health) = file.Open();
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            SwitchToMemory(error);
            (Store, Health) = file.Read();
            if (Health == StoreHealth.Unreadable)
                log("The players' data cannot be read yet");
        }
    }

    public PlayerStore Store { get; private set; }

    public StoreHealth Health { get; private set; }

    /// <summary>False while the disk rejects writes.</summary>
    public bool IsSaved { get; private set; } = true;

    public bool IsDiskFull { get; private set; }

    /// <summary>Switches to memory and returns true if the disk has caused the error. Changes that were not committed are lost.</summary>
    public bool TrySwitchToMemory(SqliteException error)
    {
        if (file == null || !IsSaved || error.SqliteErrorCode is not (SQLitePCL.raw.SQLITE_FULL or SQLitePCL.raw.SQLITE_IOERR or SQLitePCL.raw.SQLITE_READONLY))
            return false;
        SwitchToMemory(error);
        var failing = Store;
        Store = PlayerStore.InMemory();
        if (!Store.TryLoad(failing.Connection))
        {
            Store.Dispose();
            (Store, Health) = file.Read();
        }
        failing.Dispose();
        return true;
    }

    /// <summary>
    /// Tries to save data that is only in memory: once a minute, and as soon as the disk has space again. Returns true once a minute while
    /// that fails, so that the players are warned.
    /// </summary>
    public bool Tick(DateTimeOffset now)
    {
        if (IsSaved)
            return false;
        var hadSpace = hasSpace;
        hasSpace = HasSpace();
        // The system clock was set back if the next retry is more than RetryTime away.
        var isDue = now >= nextRetry || nextRetry > now + RetryTime;
        if (isDue || (hasSpace && !hadSpace))
            TrySwitchToDisk();
        if (!isDue)
            return false;
        var isFirst = nextRetry == default;
        nextRetry = now + RetryTime;
        return !IsSaved && !isFirst;
    }

    /// <summary>Commits the changes. If they are only in memory and the disk has space again, saves them at once.</summary>
    public void Commit()
    {
        if (Store.Commit() && !IsSaved && HasSpace())
            TrySwitchToDisk();
    }

    public void Dispose()
    {
        if (!IsSaved)
            TrySwitchToDisk();
        Store.Dispose();
        file?.LeaveEmptyLog();
    }

    private void SwitchToMemory(Exception error)
    {
        IsSaved = false;
        nextRetry = default;
        hasSpace = HasSpace();
        IsDiskFull = error is SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_FULL } || !hasSpace;
        log($"The players' data cannot be saved: {(IsDiskFull ? "the disk is full" : error.GetType().Name)}");
    }

    private bool HasSpace()
    {
        try
        {
            return new DriveInfo(home!).AvailableFreeSpace >= MinFreeSpace;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return true;
        }
    }

    private void TrySwitchToDisk()
    {
        try
        {
            file!.Save(Store, Health);
            var saved = file.Open();
            Store.Dispose();
            ((Store, Health), IsSaved) = (saved, true);
            log("The players' data is saved again");
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            // The next retry may succeed.
        }
    }
}
