using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quillmoor;

/// <summary>Build info from a resource file.</summary>
public sealed class AppInfo : Singleton<AppInfo>, IOutlivesRestart
{
    private const string Resource = "Preset/VersionMgr/AppInfo";

    public string AppName { get; private set; } = "开发环境";

    public ServerEnv ChannelType { get; private set; } = ServerEnv.LocalDebug;

    public string ChannelName { get; private set; } = "内网测试";

    public bool IsRelease { get; private set; }

    public string AppVersion { get; private set; } = "0.0.0";

    public long BundleVersionCode { get; private set; }

    /// <summary>Reads the resource file. A missing or unreadable member keeps its default.</summary>
    public void Load()
    {
        var text = GameRun.Current.Resources.Load<TextAsset>(Resource)?.Text;
        if (string.IsNullOrEmpty(text))
            return;
        var members = Parse(text);
        AppName = Read(members, "AppName", AppName);
        ChannelType = (ServerEnv)Read(members, "ChannelType", (long)ChannelType);
        ChannelName = Read(members, "ChannelName", ChannelName);
        IsRelease = Read(members, "IsRelease", IsRelease);
        AppVersion = Read(members, "AppVersion", AppVersion);
        BundleVersionCode = Read(members, "BundleVersionCode", BundleVersionCode);
        LogUtil.LogFormat("[AppInfo]AppInfo:\n{0}", text);
    }

    private static JsonObject Parse(string text)
    {
        try
        {
            return JsonNode.Parse(text) as JsonObject ?? [];
        }
        catch (JsonException e)
        {
            LogUtil.LogError("[AppInfo]" + e.Message);
            return [];
        }
    }

    private static T Read<T>(JsonObject members, string name, T otherwise)
    {
        if (members[name] is JsonValue value && value.TryGetValue<T>(out var read))
            return read;
        LogUtil.LogWarning($"[AppInfo]{name} is missing");
        return otherwise;
    }
}
