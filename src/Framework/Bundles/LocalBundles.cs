using System.Text;

namespace Quillmoor;

/// <summary>
/// The player's bundles and their update. An update is downloaded to a separate folder and installed when it is complete. If the installation is
/// interrupted, the next start finishes it.
/// </summary>
public sealed class LocalBundles
{
    private readonly string folder = PathUtil.GetABRoot();
    private readonly string version = PathUtil.GetResourceRoot() + BundleFiles.Version;

    public string Version => Read(version);

    public string List => Read(folder + BundleFiles.List);

    private string DownloadFolder => folder.TrimEnd('/') + ".coming/";

    /// <summary>The folder of a complete update. Incomplete updates never have this name.</summary>
    private string CompleteFolder => folder.TrimEnd('/') + ".ready/";

    /// <summary>Reads a text file. Returns an empty text if it does not exist.</summary>
    public static string Read(string file) => File.Exists(file) ? Encoding.UTF8.GetString(ReadBytes(file)).Trim() : "";

    /// <summary>Returns true if the version and the list exist and all bundles of the list are undamaged.</summary>
    public bool AreComplete() =>
        Version.Length > 0 && BundleEntry.ReadList(List) is { Count: > 0 } list && list.All(entry => IsStored(folder, entry));

    public void Clear()
    {
        File.Delete(version);
        PathUtil.RecreateDirectory(folder);
    }

    /// <summary>Deletes the bundles and the update.</summary>
    public void ClearAll()
    {
        Clear();
        Delete(DownloadFolder);
        Delete(CompleteFolder);
    }

    /// <summary>Deletes an incomplete update to free disk space.</summary>
    public void DeleteDownload() => Delete(DownloadFolder);

    /// <summary>Returns the bundles of an update that are still missing. Deletes files of other updates.</summary>
    public List<BundleEntry> FindMissing(IReadOnlyCollection<BundleEntry> wanted)
    {
        StoredFile.CreateFolder(DownloadFolder);
        var here = wanted.Where(entry => IsStored(DownloadFolder, entry)).ToList();
        var kept = here.Select(entry => Path.GetFullPath(DownloadFolder + entry.Path)).ToHashSet();
        foreach (var file in Directory.GetFiles(DownloadFolder, "*", SearchOption.AllDirectories).Where(file => !kept.Contains(file)))
            File.Delete(file);
        return [.. wanted.Except(here)];
    }

    /// <summary>Saves a downloaded bundle.</summary>
    public void Add(BundleEntry entry, byte[] bytes)
    {
        var file = PathUtil.Inside(DownloadFolder, entry.Path) ?? throw new IOException($"'{entry.Path}' is outside the bundle folder");
        StoredFile.Write(file, bytes, waitsForDisk: false);
    }

    /// <summary>Unpacks the archive that was shipped with the program. Returns false if it is damaged or has no bundles for this platform.</summary>
    public bool Unpack(string archive)
    {
        var unpacked = folder.TrimEnd('/') + ".unpacked/";
        try
        {
            PathUtil.RecreateDirectory(unpacked);
            if (!ZipArchiveUtil.Unzip(archive, unpacked) || !Directory.Exists(unpacked + PathUtil.GetABFolder()))
                return false;
            Delete(DownloadFolder);
            StoredFile.Move(unpacked + PathUtil.GetABFolder(), DownloadFolder);
            return true;
        }
        finally
        {
            Delete(unpacked);
        }
    }

    /// <summary>Installs the update. If `newList` is null, the update already contains its list.</summary>
    public void Install(byte[] newVersion, byte[]? newList = null)
    {
        if (newList != null)
            StoredFile.Write(DownloadFolder + BundleFiles.List, newList);
        StoredFile.Write(DownloadFolder + BundleFiles.Version, newVersion);
        // An older update that could not be installed is outdated.
        Delete(CompleteFolder);
        StoredFile.Move(DownloadFolder, CompleteFolder);
        FinishInstall();
    }

    /// <summary>Installs a complete update. The list and the version are moved last.</summary>
    public void FinishInstall()
    {
        if (!Directory.Exists(CompleteFolder))
            return;
        var (newList, newVersion) = (Path.GetFullPath(CompleteFolder + BundleFiles.List), Path.GetFullPath(CompleteFolder + BundleFiles.Version));
        var bundles = Directory.GetFiles(CompleteFolder, "*", SearchOption.AllDirectories).Except([newList, newVersion]);
        foreach (var file in bundles.Append(newList).Where(File.Exists))
            Move(file, folder + Path.GetRelativePath(CompleteFolder, file));
        if (File.Exists(newVersion))
            Move(newVersion, version);
        Directory.Delete(CompleteFolder, recursive: true);
    }

    private static void Delete(string place)
    {
        if (Directory.Exists(place))
            Directory.Delete(place, recursive: true);
    }

    /// <summary>Moves a file. First removes a folder that has the name of the file, or a file that has the name of a parent folder.</summary>
    private void Move(string file, string target)
    {
        Delete(target);
        for (var above = Path.GetDirectoryName(target); above?.Length > folder.Length; above = Path.GetDirectoryName(above))
            if (File.Exists(above))
                File.Delete(above);
        StoredFile.CreateFolder(Path.GetDirectoryName(target)!);
        StoredFile.Move(file, target);
    }

    private static bool IsStored(string place, BundleEntry entry) =>
        PathUtil.Inside(place, entry.Path) is { } file && new FileInfo(file) is { Exists: true } found && found.Length == entry.Size
        && entry.Is(ReadBytes(file));

    /// <summary>Reads a file. Returns no bytes if the file is unreadable, so that it is downloaded again.</summary>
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
