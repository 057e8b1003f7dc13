namespace Quillmoor;

public enum AppBuildType
{
    Debug = 1,
    DebugFormal = 2,
    Release = 3,
    All = 4,
}

/// <summary>Server environments. Each has its own addresses.</summary>
public enum ServerEnv
{
    LocalDebug = 0,
    NetCheck = 1,
    NetRelease = 2,
}

/// <summary>Framework settings. They can change while the game runs.</summary>
public sealed class AppConst : Singleton<AppConst>, IOutlivesRestart
{
    /// <summary>Version of the built-in tables.</summary>
    public const string BuiltInConfig = "20211103172007";

    public const string BytesExtension = BundleFiles.Extension;

    public string PackageName { get; set; } = "";

    public bool LogToFile { get; set; }

    public string VersionName { get; set; } = "null";

    public int VersionCode { get; set; } = 1;

    public string BuildStamp { get; set; } = BuiltInConfig;

    public string ConfigVersion { get; set; } = BuiltInConfig;

    /// <summary>Version of the configuration that the server sent at the login. Before the login, the version of the built-in one.</summary>
    public string WssConfigVersion { get; set; } = BuiltInConfig;

    /// <summary>File name of the downloaded configuration, without extension.</summary>
    public string WssConfigName { get; set; } = "";

    public bool UseContentPath { get; set; } = true;

    public bool HotUpdateAssets { get; set; }

    public bool HasAssetPackage { get; set; } = true;

    /// <summary>If true, the game deletes the downloaded updates of another program version.</summary>
    public bool InstallCodeCheck { get; private set; }

    public string[] LocalAssetVersion { get; set; } = ["0", "0", "0"];

    public string[] ServerAssetVersion { get; set; } = ["0", "0", "0"];

    public bool EngineLogEnabled { get; set; } = true;

    public bool AssistDebug { get; set; } = true;

    /// <summary>Creates the developer console at the start.</summary>
    public bool AssistConsole { get; set; }

    /// <summary>Shows frame rate and memory from the start.</summary>
    public bool AssistProfiler { get; set; }

    /// <summary>If true, the application object configures the frame rate, the display and the logger.</summary>
    public bool AppFlag { get; set; } = true;

    /// <summary>Duration of one frame in seconds, at the target frame rate.</summary>
    public double FrameTime { get; private set; } = 1 / 60.0;

    public bool ConfigParserFlag { get; set; }

    public bool LocalConfig { get; set; }

    /// <summary>The Java class that receives the channel's calls on Android.</summary>
    public string JavaClassName { get; set; } = "com.quillmoor.engine.PlayerActivity";

    public bool IsDebug { get; set; } = true;

    public AppBuildType BuildType { get; set; } = AppBuildType.Debug;

    public ServerEnv ServerEnvSetting { get; private set; }

    /// <summary>The parts of the program version, for example 1, 0 and 7.</summary>
    public string[] GlobalStrings { get; private set; } = ["0", "0", "0"];

    public bool InterstitialReady { get; set; } = true;

    public bool VideoReady { get; set; } = true;

    public bool MultiLanguage { get; set; } = true;

    public string SwitchLanguage { get; set; } = "en";

    public string DefaultLanguage { get; set; } = "en";

    /// <summary>The language of the texts in the layouts.</summary>
    public string SourceLanguage { get; set; } = "en";

    public bool LoginFlag { get; set; } = true;

    public double SceneSwitchDelay { get; set; } = 0.5;

    public bool ShowLoadingProgress { get; set; } = true;

    public double LoadingProgressStep { get; set; } = 1 / 45.0;

    public double ProgressCompleteDelay { get; set; } = 0.5;

    public double LoadCompleteDelay { get; set; } = 0.5;

    public int LogViewerCirclesDebug { get; set; } = 10;

    public int LogViewerCirclesRelease { get; set; } = 50;

    /// <summary>Names of controllers that are not started.</summary>
    public List<string> SkipModules { get; } = [];

    public DateTimeOffset LaunchTime { get; set; }

    public void Init(string version)
    {
        VersionName = version;
        RefreshFrameTime();
        UseContentPath = GameRun.Current.Options.Flag("useContentPath", true);
        HotUpdateAssets = GameRun.Current.Options.Flag("hotUpdateAssets", false);
    }

    /// <summary>Copies the settings that the build defines.</summary>
    public void CopyGlobalSettings(bool isRelease, ServerEnv serverEnv, string[] versionParts) =>
        (InstallCodeCheck, ServerEnvSetting, GlobalStrings) = (isRelease, serverEnv, versionParts);

    public void RefreshFrameTime() => FrameTime = 1.0 / GameRun.Current.Clock.TargetFrameRate;
}
