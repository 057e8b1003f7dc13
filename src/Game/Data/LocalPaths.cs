namespace Quillmoor;

/// <summary>The game's own folders and files below the player's home folder.</summary>
public static class LocalPaths
{
    public const string LogFileExtension = ".log";
    public const string ReceivedPrefix = "Received_";
    public const string UnhandledPrefix = "Unhandled_";

    private const int MaxNameLength = 65;

    public static string DataFolder => PathUtil.GetPersistentPath() + "Data/";

    /// <summary>The player's uid and key.</summary>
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

    public static string LogFolder => PathUtil.GetPersistentPath() + "Log/";

    /// <summary>Returns true if a name from the server is safe as a file name.</summary>
    public static bool IsPlainName(string name) => name.Length is > 0 and <= MaxNameLength && name[0] != '.'
        && name.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_' or '.');

    /// <summary>Returns the file for a configuration of the server. The name contains its hash.</summary>
    public static string WssConfigFile(string hash) => WssConfigFolder + "W" + hash + AppConst.BytesExtension;
}
