namespace Quillmoor.LocalServer;

/// <summary>
/// Reads data that earlier builds have stored. They all have the version number 1.0.0, so each method names the last day on which builds wrote
/// such data. The class can be deleted from July 2027 on.
/// </summary>
internal static class EarlierVersions
{
    private const string MigratedMark = "taken";

    /// <summary>Until 30 December 2026 this was the default home folder. Windows may copy it from computer to computer.</summary>
    public static readonly string OldHome = HomeFolder.PathIn(Environment.SpecialFolder.ApplicationData);

    /// <summary>
    /// Adds the day numbers, which were not stored until 31 December 2026. The last day becomes the first one, and its rewards count as claimed.
    /// </summary>
    public static void CountDays(PlayerState player)
    {
        if (player.DayNumber == 0)
            player.DayNumber = player.LastLoginDay = player.LastCheckInDay = 1;
    }

    /// <summary>Keeps the invented friends. Until 31 December 2026 they joined from the first day, without a share.</summary>
    public static void KeepFriends(PlayerState player)
    {
        if (player.SharedOnDay == 0 && player.PaidFriends > player.Friends.Count)
            player.SharedOnDay = 1;
    }

    /// <summary>Returns true if a payment was processed. Until 30 December 2026 its name was stored without the request.</summary>
    public static bool IsBooked(PlayerState player, string name) => player.Booked.Contains(name);

    /// <summary>Returns the coins that were collected for a friend. Until 30 December 2026 they were not stored.</summary>
    public static int GetEarned(Call call, PlayerState player, string friend) =>
        player.Woken.Contains(friend) && !player.Uncollected.Contains(friend) ? call.Settings.WakeupCredit : 0;

    /// <summary>Returns true if a game uses the old home folder. Until 30 December 2026 games did not lock it.</summary>
    public static bool IsInUse(string home) => home == OldHome && home != HomeFolder.Default && StoreFile.IsInUse(home);

    /// <summary>
    /// Moves the old home folder to the new place. Deletes it only after everything has been copied. Returns false if the old folder is in use,
    /// or if it cannot be read or copied yet.
    /// </summary>
    public static bool MigrateFolder(string old, string home)
    {
        try
        {
            // On some systems both folders are the same.
            if (old == home || !(Directory.Exists(old) || HomeFolder.IsHidden(old)))
                return true;
            var mark = Path.Combine(home, MigratedMark);
            if (File.Exists(mark))
                return TryDelete(old, mark);
            // The new folder already contains a player's data.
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

    /// <summary>
    /// Moves the folder. Returns false if the new folder is on another disk, or if the old one is a link, which may not work from the new place.
    /// </summary>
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
