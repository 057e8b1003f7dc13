namespace Quillmoor.Engine;

/// <summary>
/// Writes the player's files. A new version is written to a separate file, which then replaces the old one, so that neither a crash nor a full disk
/// destroys both.
/// </summary>
public static class StoredFile
{
    /// <summary>Extension of a file that has not replaced the old one yet. If it is readable, it is the latest version.</summary>
    public const string Beside = ".new";

    private const string Aside = ".unreadable";
    private const UnixFileMode PlayerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;
    private static readonly TimeSpan MoveTimeout = TimeSpan.FromSeconds(0.5);
    private static readonly TimeSpan RetryInterval = TimeSpan.FromSeconds(0.02);

    /// <summary>
    /// Replaces a file. With <paramref name="waitsForDisk"/> the new file survives a power failure, otherwise only a crash of the program. If
    /// <paramref name="copy"/> is a path, the old file is kept there.
    /// </summary>
    public static void Write(string path, ReadOnlySpan<byte> bytes, string? copy = null, bool waitsForDisk = true)
    {
        CreateFolder(Path.GetDirectoryName(path)!);
        MakeRoom(path + Beside);
        try
        {
            WriteBeside(path, bytes, waitsForDisk);
        }
        catch (IOException) when (File.Exists(copy) && File.Exists(path))
        {
            // The disk may be full. Deleting the copy makes enough room for the new file.
            File.Delete(copy);
            WriteBeside(path, bytes, waitsForDisk);
        }
        MakeRoom(path);
        if (copy != null && File.Exists(path))
        {
            MakeRoom(copy);
            Move(path, copy);
        }
        Move(path + Beside, path);
    }

    /// <summary>Creates a folder that only the player can open.</summary>
    public static void CreateFolder(string path)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(path);
        else
            Directory.CreateDirectory(path, PlayerOnly | UnixFileMode.UserExecute);
    }

    /// <summary>Creates a file that only the player can read.</summary>
    public static FileStream Create(string path, FileMode mode)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write, Share = FileShare.ReadWrite | FileShare.Delete, BufferSize = 0 };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = PlayerOnly;
        return new FileStream(path, options);
    }

    /// <summary>Moves a folder or replaces a file. Retries on Windows, where a virus scanner or a backup may be reading the file.</summary>
    public static void Move(string from, string to)
    {
        var start = TimeProvider.System.GetTimestamp();
        while (true)
        {
            try
            {
                if (Directory.Exists(from))
                    Directory.Move(from, to);
                else
                    File.Move(from, to, overwrite: true);
                return;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException
                && OperatingSystem.IsWindows() && TimeProvider.System.GetElapsedTime(start) < MoveTimeout)
            {
#pragma warning disable RS0030 // Blocks for half a second at most. Otherwise the new file would be lost
                Task.Delay(RetryInterval).Wait();
#pragma warning restore RS0030
            }
        }
    }

    /// <summary>Renames an unreadable file, so that nothing overwrites it.</summary>
    public static void SetAside(string path)
    {
        var aside = path + Aside;
        for (var i = 2; Path.Exists(aside); i++)
            aside = path + Aside + i;
        Move(path, aside);
    }

    private static void WriteBeside(string path, ReadOnlySpan<byte> bytes, bool waitsForDisk)
    {
        using var stream = Create(path + Beside, FileMode.Create);
        stream.Write(bytes);
        stream.Flush(waitsForDisk);
    }

    /// <summary>Renames a folder that has the name of a file.</summary>
    private static void MakeRoom(string path)
    {
        if (Directory.Exists(path))
            SetAside(path);
    }
}
