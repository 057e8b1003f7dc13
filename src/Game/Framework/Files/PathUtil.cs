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

    public static string GetABFolder() => $"www/{GetPlatformName()}/";

    public static string GetABRoot() => GetResourceRoot() + GetABFolder();

    public static string GetStreamingUrl() => new Uri(GetStreamingPath()).AbsoluteUri;

    public static string GetABRootUrl() => new Uri(GetABRoot()).AbsoluteUri;

    public static string GetPlatformName() => OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "OSX" : "Linux";

    public static void EnsureDirectory(string path) => Directory.CreateDirectory(path);

    /// <summary>Leaves an empty folder.</summary>
    public static void RecreateDirectory(string path)
    {
        if (Directory.Exists(path))
            Directory.Delete(path, recursive: true);
        Directory.CreateDirectory(path);
    }

    /// <summary>Leaves the folder that holds the file empty.</summary>
    public static void RecreateParentDirectory(string path) => RecreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);

    private static string AsFolder(string path) => path.Replace('\\', '/').TrimEnd('/') + "/";
}

/// <summary>The game's own folders and files below the player's home folder.</summary>
public static class LocalPaths
{
    public const string LogFileExtension = ".log";
    public const string ReceivedPrefix = "Received_";
    public const string UnhandledPrefix = "Unhandled_";

    public static string DataFolder => PathUtil.GetPersistentPath() + "Data/";

    /// <summary>Who plays here.</summary>
    public static string User => DataFolder + "User.bytes";

    public static string ConfigFolder => DataFolder + "Config/";

    public static string CacheFolder => DataFolder + "Cache/";

    public static string OperationConfigFolder => ConfigFolder + "OperationConfig/";

    public static string WssConfigFolder => ConfigFolder + "WssConfig/";

    public static string ObsoleteConfigFolder => ConfigFolder + "ObsoleteConfig/";

    public static string OperationConfigFile => OperationConfigFolder + "OperationConfig.bytes";

    public static string CacheLoginMsg => CacheFolder + "CacheLoginMsg.bytes";

    public static string CacheServerGameData => CacheFolder + "CacheServerGameData.bytes";

    public static string CacheLocalGameData => CacheFolder + "CacheLocalGameData.bytes";

    public static string CacheServerPreferences => CacheFolder + "CacheServerPreferences.bytes";

    public static string CacheLocalPreferences => CacheFolder + "CacheLocalPreferences.bytes";

    public static string UnconfirmedPreferences => CacheFolder + "UnconfirmedPreferences.bytes";

    public static string LogFolder => PathUtil.GetPersistentPath() + "Log/";

    /// <summary>The configuration that the server sent, by its hash.</summary>
    public static string WssConfigFile(string hash) => WssConfigFolder + "W" + hash + AppConst.BytesExtension;
}
