namespace Quillmoor.Engine;

/// <summary>
/// Whole files of the player. A new one is written beside the old one, which it then replaces, so that neither a kill nor a full disk costs both.
/// </summary>
public static class StoredFile
{
    /// <summary>Behind the name of a file that has not taken its place yet. When it can be read, it is the latest one.</summary>
    public const string Beside = ".new";

    private const string Aside = ".unreadable";
    private const UnixFileMode PlayerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;
    private static readonly TimeSpan MoveTimeout = TimeSpan.FromSeconds(0.5);
    private static readonly TimeSpan RetryInterval = TimeSpan.FromSeconds(0.02);

    /// <summary>Returns when the file is on the disk, or already when it outlives the program. With a name for it the old file stays as a copy.</summary>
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
            // On a full disk the room of the copy is enough for the new file.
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

    /// <summary>A folder that other users of the machine cannot look into.</summary>
    public static void CreateFolder(string path)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(path);
        else
            Directory.CreateDirectory(path, PlayerOnly | UnixFileMode.UserExecute);
    }

    /// <summary>A file that other users of the machine cannot read.</summary>
    public static FileStream Create(string path, FileMode mode)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write, Share = FileShare.ReadWrite | FileShare.Delete, BufferSize = 0 };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = PlayerOnly;
        return new FileStream(path, options);
    }

    /// <summary>
    /// Moves a folder, or a file in place of another one. Windows moves nothing that a virus scanner or a backup reads just then.
    /// </summary>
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
#pragma warning disable RS0030 // Half a second at most, or the new file would be lost
                Task.Delay(RetryInterval).Wait();
#pragma warning restore RS0030
            }
        }
    }

    /// <summary>Keeps what cannot be read under a name of its own, where nothing replaces it.</summary>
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

    /// <summary>A folder that stands where a file belongs is set aside.</summary>
    private static void MakeRoom(string path)
    {
        if (Directory.Exists(path))
            SetAside(path);
    }
}
