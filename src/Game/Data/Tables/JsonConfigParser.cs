using System.Runtime.InteropServices;
using System.Text.Json;

namespace Quillmoor;

/// <summary>
/// Reads the tables of a configuration: from the downloaded document, or from the built-in one if a table is missing or unreadable there.
/// </summary>
public sealed class JsonConfigParser
{
    private const string LocalFile = "Data/Config/Local_";
    private const string ClientFile = "Data/Config/Client_";

    private readonly string assetPath;
    private readonly List<Document> documents = [];
    private bool hasBuiltIn;

    public JsonConfigParser(bool isLocal)
    {
        var settings = AppConst.Instance;
        assetPath = (isLocal ? LocalFile : ClientFile) + settings.ConfigVersion;
        // Before the login, the downloaded document can only be found by its stored hash.
        var stored = settings.LocalConfig ? PrefsUtil.ReadString(PrefsKeyConst.LoginCtrl_wssServerConfigLocalHash) : "";
        var (name, version) = stored.Length > 0 ? ("W" + stored, stored) : (settings.WssConfigName, settings.WssConfigVersion);
        if (!isLocal && version != settings.BuildStamp)
            ReadDownloaded(name, version);
    }

    /// <summary>Throws an exception that names the file if a built-in document cannot be read or all its tables are empty.</summary>
    public static void CheckBuiltIn()
    {
        foreach (var file in new[] { LocalFile, ClientFile })
        {
            var path = file + AppConst.Instance.ConfigVersion;
            if (!HasRows(path))
                throw new InvalidDataException(path + " has no rows");
        }
    }

    /// <summary>Returns the rows of a table and their JSON. Returns no rows if no document contains the table.</summary>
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

    /// <summary>Releases the documents after all tables are read, and logs which one was used.</summary>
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
        return Read(assetPath, () => LoadBuiltIn(assetPath), configName);
    }

    private static string LoadBuiltIn(string path) => JsonEncryptUtil.DecryptText(GameRun.Current.Resources.Load<TextAsset>(path)?.Text ?? "");

    private static bool HasRows(string path)
    {
        try
        {
            return JsonUtil.FromJson<Dictionary<string, JsonElement>>(LoadBuiltIn(path))?.Values
                .Where(static table => table.ValueKind == JsonValueKind.Array)
                .Any(static table => table.EnumerateArray().Any(static row => row.ValueKind == JsonValueKind.Object && row.GetPropertyCount() > 0)) == true;
        }
        catch (Exception e) when (e is JsonException or FormatException)
        {
            return false;
        }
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
