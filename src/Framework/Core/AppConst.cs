namespace Quillmoor;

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

/// <summary>Settings of the framework that may change while it runs.</summary>
public sealed class AppConst : Singleton<AppConst>, IOutlivesRestart
{
    /// <summary>The version of the tables that are built in.</summary>
    public const string BuiltInConfig = "20211103172007";

    public const string BytesExtension = BundleFiles.Extension;

    public string PackageName { get; set; } = "";

    public bool LogToFile { get; set; }

    public string VersionName { get; set; } = "null";

    public int VersionCode { get; set; } = 1;

    public string BuildStamp { get; set; } = BuiltInConfig;

    public string ConfigVersion { get; set; } = BuiltInConfig;

    /// <summary>The version of the configuration that the login names; the built-in one until then.</summary>
    public string WssConfigVersion { get; set; } = BuiltInConfig;

    /// <summary>The downloaded configuration's file name without its ending.</summary>
    public string WssConfigName { get; set; } = "";

    public bool UseContentPath { get; set; } = true;

    public bool HotUpdateAssets { get; set; }

    public bool HasAssetPackage { get; set; } = true;

    /// <summary>A program of another number throws the updates of the one before away.</summary>
    public bool InstallCodeCheck { get; private set; }

    public string[] LocalAssetVersion { get; set; } = ["0", "0", "0"];

    public string[] ServerAssetVersion { get; set; } = ["0", "0", "0"];

    public bool EngineLogEnabled { get; set; } = true;

    public bool AssistDebug { get; set; } = true;

    /// <summary>Makes the developers' console at the start.</summary>
    public bool AssistConsole { get; set; }

    /// <summary>Makes the line with frame rate and memory at the start.</summary>
    public bool AssistProfiler { get; set; }

    /// <summary>Lets the application object set frame rate, display and logger.</summary>
    public bool AppFlag { get; set; } = true;

    /// <summary>Seconds of one frame at the target frame rate.</summary>
    public double FrameTime { get; private set; } = 1 / 60.0;

    public bool ConfigParserFlag { get; set; }

    public bool LocalConfig { get; set; }

    /// <summary>The class of the phone's program whose object takes the channel's calls.</summary>
    public string JavaClassName { get; set; } = "com.quillmoor.engine.PlayerActivity";

    public bool IsDebug { get; set; } = true;

    public AppBuildType BuildType { get; set; } = AppBuildType.Debug;

    public ServerEnv ServerEnvSetting { get; private set; }

    /// <summary>The parts of the program's version.</summary>
    public string[] GlobalStrings { get; private set; } = ["0", "0", "0"];

    public bool InterstitialReady { get; set; } = true;

    public bool VideoReady { get; set; } = true;

    public bool MultiLanguage { get; set; } = true;

    public string SwitchLanguage { get; set; } = "en";

    public string DefaultLanguage { get; set; } = "en";

    /// <summary>The language in which the layouts are written.</summary>
    public string SourceLanguage { get; set; } = "en";

    public bool LoginFlag { get; set; } = true;

    public double SceneSwitchDelay { get; set; } = 0.5;

    public bool ShowLoadingProgress { get; set; } = true;

    public double LoadingProgressStep { get; set; } = 1 / 45.0;

    public double ProgressCompleteDelay { get; set; } = 0.5;

    public double LoadCompleteDelay { get; set; } = 0.5;

    public int LogViewerCirclesDebug { get; set; } = 10;

    public int LogViewerCirclesRelease { get; set; } = 50;

    /// <summary>Controllers that stay switched off.</summary>
    public List<string> SkipModules { get; } = [];

    public DateTimeOffset LaunchTime { get; set; }

    public void Init(string version)
    {
        VersionName = version;
        RefreshFrameTime();
        UseContentPath = GameRun.Current.Options.Flag("useContentPath", true);
        HotUpdateAssets = GameRun.Current.Options.Flag("hotUpdateAssets", false);
    }

    /// <summary>Takes over what the build says of itself.</summary>
    public void CopyGlobalSettings(bool isRelease, ServerEnv serverEnv, string[] versionParts) =>
        (InstallCodeCheck, ServerEnvSetting, GlobalStrings) = (isRelease, serverEnv, versionParts);

    public void RefreshFrameTime() => FrameTime = 1.0 / GameRun.Current.Clock.TargetFrameRate;
}
