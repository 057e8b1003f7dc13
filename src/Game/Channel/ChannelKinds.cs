namespace Quillmoor;

/// <summary>Marks what a build hands to the framework: a platform, a channel or a core SDK.</summary>
public interface ISDKDefine;

public enum AppBuildType
{
    Debug = 1,
    DebugFormal = 2,
    Release = 3,
    All = 4,
}

/// <summary>Which servers the game uses.</summary>
public enum ServerEnv
{
    LocalDebug = 0,
    NetCheck = 1,
    NetRelease = 2,
}
