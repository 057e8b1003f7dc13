using System.Runtime.InteropServices;
using System.Text.Json;

namespace Quillmoor;

/// <summary>
/// The documents that hold the rows of one configuration. A table that the downloaded one lacks, or has in a form that cannot be read,
/// comes from the built-in one.
/// </summary>
public sealed class JsonConfigParser
{
    private readonly string assetPath;
    private readonly List<Document> documents = [];
    private bool hasBuiltIn;

    public JsonConfigParser(bool isLocal)
    {
        var settings = AppConst.Instance;
        assetPath = (isLocal ? "Data/Config/Local_" : "Data/Config/Client_") + settings.ConfigVersion;
        // Before the login only the stored hash knows of a download.
        var stored = settings.LocalConfig ? PrefsUtil.ReadString(PrefsKeyConst.LoginCtrl_wssServerConfigLocalHash) : "";
        var (name, version) = stored.Length > 0 ? ("W" + stored, stored) : (settings.WssConfigName, settings.WssConfigVersion);
        if (!isLocal && version != settings.BuildStamp)
            ReadDownloaded(name, version);
    }

    /// <summary>The rows of a table, and what they were read from; none when no document has them.</summary>
    public List<T> GetConfigList<T>(string configName, out JsonElement table)
    {
        for (var i = 0; i < documents.Count || ReadBuiltIn(configName); i++)
        {
            try
            {
                table = documents[i].Tables[configName];
                return [.. JsonUtil.FromJson<List<T>>(JsonMarshal.GetRawUtf8Value(table))!.Where(static row => row is not null)];
            }
            catch (Exception e) when (e is JsonException or KeyNotFoundException)
            {
                LogFault(documents[i].Path, configName, e);
            }
        }
        ReportParseError();
        table = default;
        return [];
    }

    /// <summary>All tables have their rows. The log says where these came from.</summary>
    public void Release(string kind)
    {
        var first = documents.FirstOrDefault();
        LogUtil.LogFormat("[JsonConfigParser]" + kind + "ConfigJson AssetPath: {0}", first?.Path ?? "");
        LogUtil.LogFormat("[JsonConfigParser]" + kind + "ConfigJson Raw Count: {0}", first?.Tables.Count ?? 0);
        documents.Clear();
    }

    private void ReadDownloaded(string name, string version)
    {
        var path = FindDownloaded(name);
        if (path == null || !Read(path, () => Channel.Current.DecryptedString(path, File.ReadAllText(path), version), ""))
            LogUtil.Log("[JsonConfigParser]Read Rollback Config");
    }

    private static string? FindDownloaded(string name) =>
        !LocalPaths.IsPlainName(name)
            ? null
            : new[] { LocalPaths.WssConfigFolder, LocalPaths.ObsoleteConfigFolder }.Select(folder => folder + name + AppConst.BytesExtension).FirstOrDefault(File.Exists);

    private bool ReadBuiltIn(string configName)
    {
        if (hasBuiltIn)
            return false;
        hasBuiltIn = true;
        return Read(assetPath, () => JsonEncryptUtil.DecryptText(GameRun.Current.Resources.Load<TextAsset>(assetPath)?.Text ?? ""), configName);
    }

    private bool Read(string path, Func<string?> text, string configName)
    {
        try
        {
            documents.Add(new Document(path, JsonUtil.FromJson<Dictionary<string, JsonElement>>(text() ?? "") ?? []));
            return true;
        }
        catch (Exception e)
        {
            LogFault(path, configName, e);
            return false;
        }
    }

    private static void LogFault(string path, string configName, Exception e) =>
        LogUtil.LogErrorFormat("[JsonConfigParser]ConfigPath: {0} ConfigName: {1} Error: {2}", path, configName, e.Message);

    private static void ReportParseError()
    {
        ConfigMgr.Instance.HasLostTables = true;
        WSNetMgr.Instance.SetNetStatus(NetStatus.ConfigParseError);
        AppDispatcher.Instance.Dispatch(AppMsg.ConfigParseError);
    }

    private sealed record Document(string Path, Dictionary<string, JsonElement> Tables);
}
