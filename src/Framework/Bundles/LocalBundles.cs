using System.Text;

namespace Quillmoor;

/// <summary>
/// This player's bundles, and newer ones on their way. Those gather in a folder beside them and are moved once all are there; a move that
/// was cut off is finished by the next start.
/// </summary>
public sealed class LocalBundles
{
    private readonly string folder = PathUtil.GetABRoot();
    private readonly string version = PathUtil.GetResourceRoot() + BundleFiles.Version;

    public string Version => Read(version);

    public string List => Read(folder + BundleFiles.List);

    private string Coming => folder.TrimEnd('/') + ".coming/";

    /// <summary>Only whole updates come to this name.</summary>
    private string Ready => folder.TrimEnd('/') + ".ready/";

    /// <summary>A text, or an empty one when there is none to read.</summary>
    public static string Read(string file) => File.Exists(file) ? Encoding.UTF8.GetString(ReadBytes(file)).Trim() : "";

    /// <summary>Version and list are there, and each bundle of the list is as it says.</summary>
    public bool AreWhole() =>
        Version.Length > 0 && BundleEntry.ReadList(List) is { Count: > 0 } list && list.All(entry => IsAt(folder, entry));

    public void Clear()
    {
        File.Delete(version);
        PathUtil.RecreateDirectory(folder);
    }

    /// <summary>Also forgets what is on its way.</summary>
    public void ClearAll()
    {
        Clear();
        Delete(Coming);
        Delete(Ready);
    }

    /// <summary>Gives back the room of an update that is not whole.</summary>
    public void DropComing() => Delete(Coming);

    /// <summary>Names those of an update that have not come yet, and drops what came for another one.</summary>
    public List<BundleEntry> Missing(IReadOnlyCollection<BundleEntry> wanted)
    {
        StoredFile.CreateFolder(Coming);
        var here = wanted.Where(entry => IsAt(Coming, entry)).ToList();
        var kept = here.Select(entry => Path.GetFullPath(Coming + entry.Path)).ToHashSet();
        foreach (var file in Directory.GetFiles(Coming, "*", SearchOption.AllDirectories).Where(file => !kept.Contains(file)))
            File.Delete(file);
        return [.. wanted.Except(here)];
    }

    /// <summary>Keeps a bundle that has come.</summary>
    public void Add(BundleEntry entry, byte[] bytes)
    {
        var file = PathUtil.Inside(Coming, entry.Path) ?? throw new IOException($"'{entry.Path}' lies outside the bundles");
        StoredFile.Write(file, bytes, waitsForDisk: false);
    }

    /// <summary>Takes the bundles out of the program's archive. False when it is damaged or holds none for this platform.</summary>
    public bool Unpack(string archive)
    {
        var unpacked = folder.TrimEnd('/') + ".unpacked/";
        try
        {
            PathUtil.RecreateDirectory(unpacked);
            if (!ZipArchiveUtil.Unzip(archive, unpacked) || !Directory.Exists(unpacked + PathUtil.GetABFolder()))
                return false;
            Delete(Coming);
            StoredFile.Move(unpacked + PathUtil.GetABFolder(), Coming);
            return true;
        }
        finally
        {
            Delete(unpacked);
        }
    }

    /// <summary>Puts all that has come in its place. Without a list the one that came with it counts.</summary>
    public void Install(byte[] newVersion, byte[]? newList = null)
    {
        if (newList != null)
            StoredFile.Write(Coming + BundleFiles.List, newList);
        StoredFile.Write(Coming + BundleFiles.Version, newVersion);
        // One that could not take its place is out of date now.
        Delete(Ready);
        StoredFile.Move(Coming, Ready);
        FinishInstall();
    }

    /// <summary>Goes on with an update that is whole and has not taken its place yet. List and version come last.</summary>
    public void FinishInstall()
    {
        if (!Directory.Exists(Ready))
            return;
        var (newList, newVersion) = (Path.GetFullPath(Ready + BundleFiles.List), Path.GetFullPath(Ready + BundleFiles.Version));
        var bundles = Directory.GetFiles(Ready, "*", SearchOption.AllDirectories).Except([newList, newVersion]);
        foreach (var file in bundles.Append(newList).Where(File.Exists))
            Move(file, folder + Path.GetRelativePath(Ready, file));
        if (File.Exists(newVersion))
            Move(newVersion, version);
        Directory.Delete(Ready, recursive: true);
    }

    private static void Delete(string place)
    {
        if (Directory.Exists(place))
            Directory.Delete(place, recursive: true);
    }

    /// <summary>What was a file may be a folder now, and the other way round.</summary>
    private void Move(string file, string target)
    {
        Delete(target);
        for (var above = Path.GetDirectoryName(target); above?.Length > folder.Length; above = Path.GetDirectoryName(above))
            if (File.Exists(above))
                File.Delete(above);
        StoredFile.CreateFolder(Path.GetDirectoryName(target)!);
        StoredFile.Move(file, target);
    }

    private static bool IsAt(string place, BundleEntry entry) =>
        PathUtil.Inside(place, entry.Path) is { } file && new FileInfo(file) is { Exists: true } found && found.Length == entry.Size
        && entry.Is(ReadBytes(file));

    /// <summary>What the disk does not give back has to come anew, like a damaged file.</summary>
    private static byte[] ReadBytes(string file)
    {
        try
        {
            return File.ReadAllBytes(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogError("[LocalBundles]" + e.Message);
            return [];
        }
    }
}
