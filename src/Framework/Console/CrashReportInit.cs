namespace Quillmoor;

/// <summary>A crash reporting service of a phone.</summary>
public interface ICrashReporter
{
    string Tag { get; }

    /// <summary>Sets the values that are sent with each report.</summary>
    void Configure(string channel, string version, string userId);

    void Start(string appId, int scene);
}

/// <summary>Starts crash reporting on phones. On other platforms it only stores the configuration.</summary>
public sealed class CrashReportInit : Singleton<CrashReportInit>
{
    private const int SceneTag = 3450;

    public string Channel { get; private set; } = "";

    public string Version { get; private set; } = "";

    public string UserId { get; private set; } = "";

    public void Configure(string channel, string version, string userId) => (Channel, Version, UserId) = (channel, version, userId);

    /// <summary>Starts crash reporting. Does nothing if the ID is empty or contains "No".</summary>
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
