namespace Quillmoor.LocalServer;

/// <summary>The folder with everything that a player keeps on this machine. No other user may look into it.</summary>
public static class HomeFolder
{
    private const string Name = "Quillmoor";
    private const string LockName = "running";
    private const UnixFileMode PlayerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.1);

    /// <summary>Where this system keeps the data of applications; never in a network, where the server's database would not work.</summary>
    public static readonly string Default = Below(Environment.SpecialFolder.LocalApplicationData);

    /// <summary>Earlier versions kept everything here, which Windows may carry from machine to machine.</summary>
    private static readonly string OldDefault = Below(Environment.SpecialFolder.ApplicationData);

    /// <summary>
    /// Makes the folder when there is none, and gives the one to play in: that of an earlier version for as long as it cannot be taken over.
    /// One that cannot be made shows later, when something is to be saved.
    /// </summary>
    public static string Prepare(string home)
    {
        if (home == Default && !IsHidden(home) && !EarlierVersions.MigrateFolder(OldDefault, home))
            return OldDefault;
        try
        {
            if (OperatingSystem.IsWindows())
                Directory.CreateDirectory(home);
            else if (!Directory.Exists(home))
                Directory.CreateDirectory(home, PlayerOnly);
            else if (home == Default)
                File.SetUnixFileMode(home, PlayerOnly);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The game can be played without one.
        }
        return home;
    }

    /// <summary>
    /// The first of the player's files that is there and cannot be read. Without it the game would begin anew, and write over it later.
    /// </summary>
    public static string? FindUnreadable(string home)
    {
        var place = home;
        try
        {
            if (!Directory.Exists(home))
                return IsHidden(home) ? home : null;
            var data = Path.Combine(home, "Data");
            string[] files =
            [
                .. Directory.GetFiles(home, "settings.json*"), .. Directory.GetFiles(home, "server.*"),
                .. Directory.Exists(data) ? Directory.GetFiles(data) : [],
            ];
            foreach (var file in files.Where(static file => !file.Contains(".unreadable", StringComparison.Ordinal)))
            {
                place = file;
                File.Open(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete).Dispose();
            }
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return place;
        }
    }

    /// <summary>It may be there all the same: a folder above it is closed, or a link leads to a disk that is not.</summary>
    internal static bool IsHidden(string path)
    {
        try
        {
            return !Directory.Exists(path) && File.GetAttributes(path).HasFlag(FileAttributes.ReparsePoint);
        }
        catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException)
        {
            return Path.GetDirectoryName(path) is { Length: > 0 } above && IsHidden(above);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return true;
        }
    }

    /// <summary>False when another game runs on this folder. The system gives the lock back however the process ends.</summary>
    public static bool TryLock(string home, out IDisposable? running)
    {
        running = null;
        // The earlier versions have no such lock.
        if (home == OldDefault && home != Default && StoreFile.IsInUse(home))
            return false;
        for (var start = TimeProvider.System.GetTimestamp(); ;)
        {
            try
            {
                running = new FileStream(Path.Combine(home, LockName), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
                return true;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // Where nothing can be written nothing can be overwritten either.
                if (!IsTaken(e))
                    return true;
                // The game before this one may still be saving.
                if (TimeProvider.System.GetElapsedTime(start) > Patience)
                    return false;
#pragma warning disable RS0030 // Nothing runs yet
                Task.Delay(Pause).Wait();
#pragma warning restore RS0030
            }
        }
    }

    /// <summary>The numbers for it on Linux, macOS and Windows.</summary>
    private static bool IsTaken(Exception e) => (e.HResult & 0xffff) is var number
        && number == (OperatingSystem.IsWindows() ? 32 : OperatingSystem.IsMacOS() ? 35 : 11);

    private static string Below(Environment.SpecialFolder folder) =>
        Path.Combine(Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify), Name);
}
