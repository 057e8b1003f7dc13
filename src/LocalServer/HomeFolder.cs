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
    private static readonly string Former = Below(Environment.SpecialFolder.ApplicationData);

    /// <summary>
    /// Makes the folder when there is none, and gives the one to play in: that of an earlier version for as long as it cannot be taken over.
    /// One that cannot be made shows later, when something is to be saved.
    /// </summary>
    public static string Prepare(string home)
    {
        if (home == Default && !IsHidden(home) && !TakeFormer(Former, home))
            return Former;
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
        if (home == Former && home != Default && PlayerStore.IsInUse(home))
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

    /// <summary>False when an earlier version's folder is still to be taken over. It stays whole until the new one is.</summary>
    internal static bool TakeFormer(string former, string home)
    {
        try
        {
            // Some systems have one place for both.
            if (former == home || !(Directory.Exists(former) || IsHidden(former)))
                return true;
            var taken = Path.Combine(home, "taken");
            // Once all has come, or somebody has played here since, the earlier folder never counts again.
            if (File.Exists(taken))
                return TryDrop(former, taken);
            if (Directory.Exists(home) && Directory.EnumerateFileSystemEntries(home).Any())
                return true;
            if (IsHidden(former) || PlayerStore.IsInUse(former))
                return false;
            Directory.CreateDirectory(Path.GetDirectoryName(home)!);
            if (Directory.Exists(home))
                Directory.Delete(home);
            if (TryMove(former, home))
                return true;
            CopyTo(former, home + ".new");
            File.Create(Path.Combine(home + ".new", "taken")).Dispose();
            Directory.Move(home + ".new", home);
            return TryDrop(former, taken);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Needs no room, but leads to no other disk. A link might lead elsewhere from the new place.</summary>
    private static bool TryMove(string from, string to)
    {
        if (new DirectoryInfo(from).LinkTarget != null)
            return false;
        try
        {
            Directory.Move(from, to);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    private static bool TryDrop(string former, string taken)
    {
        try
        {
            Directory.Delete(former, recursive: true);
            File.Delete(taken);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The next start tries again.
        }
        return true;
    }

    private static void CopyTo(string from, string to)
    {
        if (Directory.Exists(to))
            Directory.Delete(to, recursive: true);
        try
        {
            foreach (var file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
            {
                var target = Path.Combine(to, Path.GetRelativePath(from, file));
                Directory.CreateDirectory(Path.GetDirectoryName(target)!);
                File.Copy(file, target);
            }
        }
        catch
        {
            // Half a copy only takes the room that is missing.
            Directory.Delete(to, recursive: true);
            throw;
        }
    }
}
