namespace Quillmoor;

/// <summary>Where the files of the game lie. Every folder ends in "/".</summary>
public static class PathUtil
{
    /// <summary>The program's own folder.</summary>
    public static string GetDataPath() => AsFolder(AppContext.BaseDirectory);

    /// <summary>What came with the program; it is never written to.</summary>
    public static string GetStreamingPath() => AsFolder(GameRun.Current.Resources.Folder);

    /// <summary>This player's own files.</summary>
    public static string GetPersistentPath() => AsFolder(GameRun.Current.Options.HomeFolder);

    public static string GetResourceRoot() => AppConst.Instance.UseContentPath ? GetStreamingPath() : GetPersistentPath();

    public static string GetABFolder() => $"{BundleFiles.Folder}/{GetPlatformName()}/";

    public static string GetABRoot() => GetResourceRoot() + GetABFolder();

    public static string GetStreamingUrl() => new Uri(GetStreamingPath()).AbsoluteUri;

    public static string GetABRootUrl() => new Uri(GetABRoot()).AbsoluteUri;

    public static string GetPlatformName() =>
        OperatingSystem.IsWindows() ? PlatformName.Windows
        : OperatingSystem.IsMacOS() ? PlatformName.OSX
        : OperatingSystem.IsIOS() ? PlatformName.iOS
        : OperatingSystem.IsAndroid() ? PlatformName.Android
        : OperatingSystem.IsBrowser() ? PlatformName.Webgl
        : PlatformName.Linux;

    /// <summary>The file of a name that came from elsewhere; null when it is no name or would lie outside the folder.</summary>
    public static string? Inside(string folder, string name)
    {
        if (name.Length == 0 || name.Contains('\0'))
            return null;
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        var file = Path.GetFullPath(Path.Combine(root, name.Replace('\\', '/')));
        return file.StartsWith(root, StringComparison.Ordinal) ? file : null;
    }

    public static void EnsureDirectory(string path) => Directory.CreateDirectory(path);

    /// <summary>Leaves an empty folder.</summary>
    public static void RecreateDirectory(string path)
    {
        StoredFile.CreateFolder(path);
        DirectoryUtil.Clear(path);
    }

    /// <summary>Leaves the folder that holds the file empty.</summary>
    public static void RecreateParentDirectory(string path) => RecreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);

    private static string AsFolder(string path) => path.Replace('\\', '/').TrimEnd('/') + "/";
}
