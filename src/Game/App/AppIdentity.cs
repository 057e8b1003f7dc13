namespace Quillmoor;

/// <summary>Names, keys, addresses and options of the build.</summary>
public sealed class AppIdentity : Singleton<AppIdentity>, IAppIdentity, IOutlivesRestart
{
    public string ProductName { get; init; } = "Quillmoor";

    public string DisplayName { get; init; } = "Quillmoor";

    public string PackageName { get; init; } = "com.quillmoor.two";

    /// <summary>Prefix of the native method names on a phone.</summary>
    public string MethodPrefix { get; init; } = "quillmoor";

    public string AesKey { get; init; } = CipherKeys.Default.AesKey;

    public string AesIv { get; init; } = CipherKeys.Default.AesIv;

    /// <summary>Keys for the encryption between game and server.</summary>
    public CipherKeys CipherKeys => field ??= new CipherKeys(AesKey, AesIv, PackageName);

    /// <summary>Addresses of the game server. The game appends <see cref="ReleasePath"/> or <see cref="TestPath"/> to each.</summary>
    public IReadOnlyList<string> ServerAddresses { get; set; } = [];

    /// <summary>True if the server runs on this computer, so that no data leaves it.</summary>
    public bool IsServerHere => ServerAddresses.All(static address => Uri.TryCreate(address, UriKind.Absolute, out var server) && server.IsLoopback);

    /// <summary>Addresses of the content updates and their fallbacks, by server environment. This build has none.</summary>
    public IReadOnlyDictionary<ServerEnv, (string? Root, string? Second)> UpdateUrls { get; init; } = new Dictionary<ServerEnv, (string?, string?)>();

    public string ReleasePath { get; init; } = "/8006/";

    public string TestPath { get; init; } = "/8066/";

    /// <summary>Lets a player start without the server, with the data of the last login.</summary>
    public bool WeakNetworkMode { get; set; }

    /// <summary>The platform, the channel and the core SDK of this build.</summary>
    public IReadOnlyList<ISDKDefine> SdkList { get; set; } = [new WindowPlatformOS(), new BaseChannel(), new BaseCoreSDK()];

    /// <summary>Id of the game in crash reports of Android phones. This build sends none.</summary>
    public string CrashIdAndroid { get; init; } = "";

    public string CrashIdIOS { get; init; } = "";

    /// <summary>True if the channel provides the build type. Otherwise every build counts as a release build.</summary>
    public bool NativeBuildType { get; set; } = true;

    public Action? BeforeStartUp { get; set; }

    public Action? StartUp { get; set; }

    public Action? GameStart { get; set; }
}
