namespace Quillmoor.LocalServer;

/// <summary>
/// Everything that the server does only for data of earlier versions. Each part names the builds that wrote the data, and can be deleted
/// once nobody comes from them any more. All of them have the version 1.0.0.
/// </summary>
internal static class EarlierVersions
{
    private const string MigratedMark = "taken";

    /// <summary>
    /// Builds before 31 December 2026 did not count the days. Their players have had what the last day offered.
    /// </summary>
    public static void CountDays(PlayerState player)
    {
        if (player.DayNumber == 0)
            player.DayNumber = player.LastLoginDay = player.LastCheckInDay = 1;
    }

    /// <summary>Builds before 30 December 2026 stored a payment's name without its request.</summary>
    public static bool IsBooked(PlayerState player, string name) => player.Booked.Contains(name);

    /// <summary>Builds before 30 December 2026 did not store what each friend has brought.</summary>
    public static int GetEarned(Call call, PlayerState player, string friend) =>
        player.Woken.Contains(friend) && !player.Uncollected.Contains(friend) ? call.Settings.WakeupCredit : 0;

    /// <summary>
    /// Moves the folder of builds before 30 December 2026, which Windows may copy from machine to machine, to the present place. The old folder
    /// is deleted only after everything has been copied. Returns false if it is still in use or cannot be read or copied yet.
    /// </summary>
    public static bool MigrateFolder(string old, string home)
    {
        try
        {
            // Some systems have one place for both.
            if (old == home || !(Directory.Exists(old) || HomeFolder.IsHidden(old)))
                return true;
            var mark = Path.Combine(home, MigratedMark);
            if (File.Exists(mark))
                return TryDelete(old, mark);
            // Somebody has already played in the new folder.
            if (Directory.Exists(home) && Directory.EnumerateFileSystemEntries(home).Any())
                return true;
            if (HomeFolder.IsHidden(old) || StoreFile.IsInUse(old))
                return false;
            Directory.CreateDirectory(Path.GetDirectoryName(home)!);
            if (Directory.Exists(home))
                Directory.Delete(home);
            if (TryMove(old, home))
                return true;
            Copy(old, home + ".new");
            File.Create(Path.Combine(home + ".new", MigratedMark)).Dispose();
            Directory.Move(home + ".new", home);
            return TryDelete(old, mark);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Returns false if the new folder is on another disk, or if the old one is a link, which may not work from the new place.</summary>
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

    /// <summary>Deletes the old folder, or leaves it to the next start. The mark in the new folder stays until then.</summary>
    private static bool TryDelete(string old, string mark)
    {
        try
        {
            Directory.Delete(old, recursive: true);
            File.Delete(mark);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The new folder is complete.
        }
        return true;
    }

    private static void Copy(string from, string to)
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
            // An incomplete copy is useless and fills the disk.
            Directory.Delete(to, recursive: true);
            throw;
        }
    }
}
