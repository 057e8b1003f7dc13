/*
 * Copies the facts of the build from AppInfo in Create and offers them as properties that only
 * this class can set. The static helpers work on the version parts that the caller passes in, so
 * they can also read a version other than that of this build.
 */
namespace Quillmoor;

/// <summary>Version and name of the build.</summary>
public sealed class VersionMgr : BaseMgr<VersionMgr>
{
    public string AppName { get; private set; } = "";

    public ServerEnv ChannelType { get; private set; }

    public string ChannelName { get; private set; } = "";

    public bool IsRelease { get; private set; }

    public string AppVersion { get; private set; } = "";

    public long BundleVersionCode { get; private set; }

    public string[] AppVersionParts { get; private set; } = [];

    protected override void Create()
    {
        base.Create();
        var info = AppInfo.Instance;
        AppName = info.AppName;
        ChannelType = info.ChannelType;
        ChannelName = info.ChannelName;
        // A build marked as release does not count as one while AppConst has debug on.
        IsRelease = info.IsRelease && !AppConst.Instance.IsDebug;
        AppVersion = info.AppVersion;
        BundleVersionCode = info.BundleVersionCode;
        AppVersionParts = AppVersion.Split('.');
    }

    public static int GetMajor(string[] parts) => GetPart(parts, 0);

    public static int GetMinor(string[] parts) => GetPart(parts, 1);

    public static int GetPatch(string[] parts) => GetPart(parts, 2);

    public static string JoinVersion(string[] parts) => string.Join('.', parts);

    /// <summary>
    /// A missing or non-numeric part counts as 0: "1.4" gives 1, 4 and 0, and a part "2b" gives 0.
    /// </summary>
    private static int GetPart(string[] parts, int index) =>
        index < parts.Length && int.TryParse(parts[index], CultureInfo.InvariantCulture, out var number) ? number : 0;
}
