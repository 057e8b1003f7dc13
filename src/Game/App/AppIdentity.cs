namespace Quillmoor;

/// <summary>What the build is: names, keys, addresses and feature switches.</summary>
public sealed class AppIdentity : Singleton<AppIdentity>, IAppIdentity, IOutlivesRestart
{
    public string ProductName { get; init; } = "Quillmoor";

    public string DisplayName { get; init; } = "Quillmoor";

    public string PackageName { get; init; } = "com.quillmoor.two";

    /// <summary>How the names of the phone's native methods begin.</summary>
    public string MethodPrefix { get; init; } = "quillmoor";

    public string AesKey { get; init; } = CipherKeys.Default.AesKey;

    public string AesIv { get; init; } = CipherKeys.Default.AesIv;

    /// <summary>What both ends of the connection have in common.</summary>
    public CipherKeys CipherKeys => field ??= new CipherKeys(AesKey, AesIv, PackageName);

    /// <summary>The game servers; a path for release or test builds is put behind each.</summary>
    public IReadOnlyList<string> ServerAddresses { get; set; } = [];

    /// <summary>No other machine hears what is told to the server.</summary>
    public bool IsServerHere => ServerAddresses.All(static address => Uri.TryCreate(address, UriKind.Absolute, out var server) && server.IsLoopback);

    /// <summary>Where updates lie, and a second place for them, by the kind of server; this build has none.</summary>
    public IReadOnlyDictionary<ServerEnv, (string? Root, string? Second)> UpdateUrls { get; init; } = new Dictionary<ServerEnv, (string?, string?)>();

    public string ReleasePath { get; init; } = "/8006/";

    public string TestPath { get; init; } = "/8066/";

    /// <summary>Lets a login go on from what is stored when the server cannot be reached.</summary>
    public bool WeakNetworkMode { get; set; }

    /// <summary>The platform, the channel and the core SDK of this build.</summary>
    public IReadOnlyList<ISDKDefine> SdkList { get; set; } = [new WindowPlatformOS(), new BaseChannel(), new BaseCoreSDK()];

    /// <summary>How the crash reports of phones name the game; this build sends none.</summary>
    public string CrashIdAndroid { get; init; } = "";

    public string CrashIdIOS { get; init; } = "";

    /// <summary>Whether the channel is asked for the build type; without it every build counts as a release.</summary>
    public bool NativeBuildType { get; set; } = true;

    public Action? BeforeStartUp { get; set; }

    public Action? StartUp { get; set; }

    public Action? GameStart { get; set; }
}
