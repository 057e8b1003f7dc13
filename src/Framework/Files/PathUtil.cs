namespace Quillmoor;

/// <summary>Paths of the game's files. Every folder ends in "/".</summary>
public static class PathUtil
{
    /// <summary>Returns the folder of the program.</summary>
    public static string GetDataPath() => AsFolder(AppContext.BaseDirectory);

    /// <summary>Returns the folder of the shipped content. It is read-only.</summary>
    public static string GetStreamingPath() => AsFolder(GameRun.Current.Resources.Folder);

    /// <summary>Returns the home folder with the player's files.</summary>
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

    /// <summary>
    /// Returns the full path of a file in a folder. Returns null if the name is invalid or leads outside the folder. Use it for names from the
    /// network or an archive.
    /// </summary>
    public static string? Inside(string folder, string name)
    {
        if (name.Length == 0 || name.Contains('\0'))
            return null;
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        var file = Path.GetFullPath(Path.Combine(root, name.Replace('\\', '/')));
        return file.StartsWith(root, StringComparison.Ordinal) ? file : null;
    }

    public static void EnsureDirectory(string path) => Directory.CreateDirectory(path);

    /// <summary>Creates a folder or deletes the content of an existing one.</summary>
    public static void RecreateDirectory(string path)
    {
        StoredFile.CreateFolder(path);
        DirectoryUtil.Clear(path);
    }

    /// <summary>Creates the parent folder of a file or deletes its content.</summary>
    public static void RecreateParentDirectory(string path) => RecreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);

    private static string AsFolder(string path) => path.Replace('\\', '/').TrimEnd('/') + "/";
}
