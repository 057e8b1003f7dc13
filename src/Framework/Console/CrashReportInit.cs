namespace Quillmoor;

/// <summary>A service of a phone that catches crashes and sends them to the makers.</summary>
public interface ICrashReporter
{
    string Tag { get; }

    /// <summary>Errors of the log are reported too, without a delay.</summary>
    void Configure(string channel, string version, string userId);

    void Start(string appId, int scene);
}

/// <summary>Starts the crash reports on phones; elsewhere it only keeps what it is told.</summary>
public sealed class CrashReportInit : Singleton<CrashReportInit>
{
    private const int SceneTag = 3450;

    public string Channel { get; private set; } = "";

    public string Version { get; private set; } = "";

    public string UserId { get; private set; } = "";

    public void Configure(string channel, string version, string userId) => (Channel, Version, UserId) = (channel, version, userId);

    /// <summary>An id that is empty or says "No" leaves the reports off.</summary>
    public void Init(string? androidAppId, string? iosAppId, string? platform = null)
    {
        var id = (platform ?? PathUtil.GetPlatformName()) switch
        {
            PlatformName.Android => androidAppId,
            PlatformName.iOS => iosAppId,
            _ => null,
        };
        if (string.IsNullOrEmpty(id) || id.Contains("No", StringComparison.Ordinal)
            || GameRun.Current.FindSingle<ICrashReporter>() is not { } reporter)
            return;
        reporter.Configure(Channel, Version, UserId);
        reporter.Start(id, SceneTag);
        LogUtil.Log($"[{reporter.Tag}]Init Done {id}");
    }
}
