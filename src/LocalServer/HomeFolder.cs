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

    /// <summary>Makes the folder when there is none. One that cannot be made shows later, when something is to be saved.</summary>
    public static void Prepare(string home)
    {
        try
        {
            if (home == Default)
                TakeFormer(Below(Environment.SpecialFolder.ApplicationData));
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
    }

    /// <summary>False when another game runs on this folder. The system gives the lock back however the process ends.</summary>
    public static bool TryLock(string home, out IDisposable? running)
    {
        running = null;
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
                Task.Delay(Pause).Wait();
            }
        }
    }

    /// <summary>The numbers for it on Linux, macOS and Windows.</summary>
    private static bool IsTaken(Exception e) => (e.HResult & 0xffff) is var number
        && number == (OperatingSystem.IsWindows() ? 32 : OperatingSystem.IsMacOS() ? 35 : 11);

    private static string Below(Environment.SpecialFolder folder) =>
        Path.Combine(Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify), Name);

    /// <summary>Earlier versions kept everything in a folder that Windows may carry from machine to machine.</summary>
    private static void TakeFormer(string former)
    {
        if (Directory.Exists(Default) || !Directory.Exists(former))
            return;
        var coming = Default + ".new";
        if (Directory.Exists(coming))
            Directory.Delete(coming, recursive: true);
        foreach (var file in Directory.EnumerateFiles(former, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(coming, Path.GetRelativePath(former, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
        Directory.Move(coming, Default);
        Directory.Delete(former, recursive: true);
    }
}
