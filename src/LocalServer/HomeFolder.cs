namespace Quillmoor.LocalServer;

/// <summary>The folder with the player's data. Other users of the computer cannot open it.</summary>
public static class HomeFolder
{
    private const string Name = "Quillmoor";
    private const string LockName = "running";
    private const UnixFileMode PlayerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
    private static readonly TimeSpan LockTimeout = TimeSpan.FromSeconds(2);
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.1);

    /// <summary>The system's folder for local application data. On Windows it is never on a network drive, where SQLite would not work.</summary>
    public static readonly string Default = PathIn(Environment.SpecialFolder.LocalApplicationData);

    /// <summary>
    /// Creates the home folder and returns its path. Returns the old folder of an earlier version if its files could not be migrated yet.
    /// Does not throw if the folder cannot be created. The first save reports that.
    /// </summary>
    public static string Prepare(string home)
    {
        if (home == Default && !IsHidden(home) && !EarlierVersions.MigrateFolder(EarlierVersions.OldHome, home))
            return EarlierVersions.OldHome;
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
            // The game runs without the folder, but cannot save.
        }
        return home;
    }

    /// <summary>
    /// Returns the first of the player's files that exists but cannot be read, or null. The game must not start then, because it would
    /// overwrite the player's progress.
    /// </summary>
    public static string? FindUnreadable(string home)
    {
        var current = home;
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
                current = file;
                File.Open(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete).Dispose();
            }
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return current;
        }
    }

    /// <summary>
    /// Returns true if the folder may exist although the system does not show it: a parent folder denies access, or a link points to a
    /// missing disk.
    /// </summary>
    internal static bool IsHidden(string path)
    {
        try
        {
            return !Directory.Exists(path) && File.GetAttributes(path).HasFlag(FileAttributes.ReparsePoint);
        }
        catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException)
        {
            return Path.GetDirectoryName(path) is { Length: > 0 } parent && IsHidden(parent);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return true;
        }
    }

    /// <summary>Locks the folder for this game. Returns false if another game uses it. The system releases the lock when the process ends.</summary>
    public static bool TryLock(string home, out IDisposable? running)
    {
        running = null;
        if (EarlierVersions.IsInUse(home))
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
                // The folder is not writable, so two games cannot overwrite each other's files. No lock is needed.
                if (!IsTaken(e))
                    return true;
                // Waits, because the previous game may still be saving.
                if (TimeProvider.System.GetElapsedTime(start) > LockTimeout)
                    return false;
#pragma warning disable RS0030 // Blocking is harmless before the game has started
                Task.Delay(Pause).Wait();
#pragma warning restore RS0030
            }
        }
    }

    /// <summary>Returns true if the error means that another process has locked the file.</summary>
    private static bool IsTaken(Exception e) => (e.HResult & 0xffff) is var number
        && number == (OperatingSystem.IsWindows() ? 32 : OperatingSystem.IsMacOS() ? 35 : 11);

    internal static string PathIn(Environment.SpecialFolder folder) =>
        Path.Combine(Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify), Name);
}
