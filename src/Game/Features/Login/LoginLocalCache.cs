using System.Text.Json.Nodes;
using static Quillmoor.PrefsKeyConst;

namespace Quillmoor;

/// <summary>Files of the login on this device: the player's uid, the server's configuration and the data for an offline start.</summary>
public static class LoginLocalCache
{
    private static readonly string[] NotCached =
        [nameof(S2C_reg_login_data.conf), nameof(S2C_reg_login_data.conf_hash), nameof(S2C_reg_login_data.preferences), nameof(S2C_reg_login_data.game_data),
            nameof(S2C_reg_login_data.game_settings_url), nameof(S2C_reg_login_data.game_settings_info), nameof(S2C_reg_login_data.b)];

    private static string[] Folders =>
    [
        LocalPaths.DataFolder, LocalPaths.ConfigFolder, LocalPaths.CacheFolder, LocalPaths.OperationConfigFolder,
        LocalPaths.WssConfigFolder, LocalPaths.ObsoleteConfigFolder,
    ];

    /// <summary>Deletes the caches after an update of the game. The account and unsent progress stay.</summary>
    public static void CheckVersion()
    {
        CreateFolders();
        var name = Channel.Current.GetVer() ?? "";
        var code = Channel.Current.GetVerCode();
        if (!PrefsUtil.HasKey(LoginCtrl_beforeVerName))
            PrefsUtil.WriteString(LoginCtrl_beforeVerName, name);
        if (!PrefsUtil.HasKey(LoginCtrl_beforeVerCode))
            PrefsUtil.WriteInt(LoginCtrl_beforeVerCode, code);
        if (PrefsUtil.ReadString(LoginCtrl_beforeVerName) == name && PrefsUtil.ReadInt(LoginCtrl_beforeVerCode) == code)
            return;
        PrefsUtil.WriteString(LoginCtrl_beforeVerName, name);
        PrefsUtil.WriteInt(LoginCtrl_beforeVerCode, code);
        Wipe();
        CreateFolders();
    }

    /// <summary>Returns the player's uid, or null before the first login. It is stored twice, so that lost settings do not cost the player the account.</summary>
    public static string? GetLocalUid()
    {
        LogUtil.Log("[LoginLocalCache]GetLocalUid");
        if (Decipher(PrefsUtil.ReadString(LoginCtrl_localUid)) is { Length: > 0 } uid)
            return uid;
        PrefsUtil.DeleteKey(LoginCtrl_localUid);
        if (LocalFile.Read<UserInfo>(LocalPaths.User) is not { Uid.Length: > 0 } user)
            return null;
        SetLocalUid(user.Uid);
        return user.Uid;
    }

    /// <summary>Stores the aid and returns it. Returns null if the disk rejects it, because an aid that gets lost after the login would lock the player out.</summary>
    public static string? KeepAid(string? aid)
    {
        var uid = GetLocalUid() ?? "";
        return LocalFile.Read<UserInfo>(LocalPaths.User)?.Aid == aid || LocalFile.Write(LocalPaths.User, new UserInfo { Uid = uid, Aid = aid }) ? aid : null;
    }

    /// <summary>Stores the uid. A device keeps its first one.</summary>
    public static void SetLocalUid(string uid)
    {
        var user = LocalFile.Read<UserInfo>(LocalPaths.User) ?? new UserInfo();
        if (uid.Length > 0 && user.Uid.Length == 0)
            LocalFile.Write(LocalPaths.User, new UserInfo { Uid = uid, Aid = user.Aid });
        if (PrefsUtil.HasKey(LoginCtrl_localUid) || uid.Length == 0)
            return;
        PrefsUtil.WriteString(LoginCtrl_localUid, JsonEncryptUtil.EncryptText(uid, AppIdentity.Instance.CipherKeys));
        LogUtil.Log("[LoginLocalCache]SetLocalUid");
    }

    public static bool HasOperationConfig() =>
        File.Exists(LocalPaths.OperationConfigFile) && PrefsUtil.ReadString(LoginCtrl_operationConfigLocalHash).Length > 0;

    public static bool IsOperationConfigReadable() => ReadOperationConfig() != null;

    /// <summary>Adds the hash of the stored configuration, so that the server sends it only if it has changed.</summary>
    public static void FillOperationConfigHash(C2S_reg_login_data request)
    {
        if (!HasOperationConfig())
            return;
        if (IsOperationConfigReadable())
            request.conf_hash = PrefsUtil.ReadString(LoginCtrl_operationConfigLocalHash);
        else
        {
            request.crypt_info!.crack_conf = true;
            LogUtil.Log("[LoginLocalCache]Not Find OperationConfig");
        }
    }

    public static void ApplyOperationConfig(S2C_reg_login_data answer)
    {
        if (answer.conf == null)
        {
            answer.conf = ReadOperationConfig();
            return;
        }
        var hash = answer.conf_hash ?? "";
        if (!LocalFile.Write(LocalPaths.OperationConfigFile, answer.conf, hash))
            return;
        PrefsUtil.WriteString(LoginCtrl_operationConfigLocalHash, hash);
        LogUtil.Log("[LoginLocalCache]Update OperationConfig Succeed");
    }

    /// <summary>Stores the login answer for an offline start. The configuration and the player's record have separate files.</summary>
    public static void SaveLoginCache(S2C_reg_login answer)
    {
        var copy = JsonUtil.ParseJsonObject(answer.GetRawJson()!)!;
        foreach (var name in NotCached)
            (copy["data"] as JsonObject)?.Remove(name);
        LocalFile.Write(LocalPaths.CacheLoginMsg, copy);
        LogUtil.Log("[LoginLocalCache]Update SaveS2CLoginMsgLocalCache");
    }

    /// <summary>Updates the balances in the stored login answer, so that an offline start shows the latest ones.</summary>
    public static void UpdateBalances(Basic balances)
    {
        if (LocalFile.Read<JsonObject>(LocalPaths.CacheLoginMsg) is not { } copy || copy["data"] is not JsonObject data)
            return;
        data[nameof(S2C_reg_login_data.basic)] = JsonUtil.ToJsonObject(balances);
        LocalFile.Write(LocalPaths.CacheLoginMsg, copy);
    }

    public static S2C_reg_login? ReadLoginCache()
    {
        if (LocalFile.Read<JsonObject>(LocalPaths.CacheLoginMsg)?.ToJsonString() is { } text && JsonUtil.FromJson<S2C_reg_login>(text) is { data: not null } answer)
        {
            answer.SetRawJson(text);
            return answer;
        }
        LogUtil.LogError("[LoginLocalCache]ReadS2CLoginMsgLocalCache Fail!");
        return null;
    }

    /// <summary>Returns a stored copy of the player's record, or null if it is missing or damaged.</summary>
    public static Preferences? ReadPreferences(string path)
    {
        var preferences = LocalFile.Read<Preferences>(path);
        if (preferences == null && File.Exists(path))
            LogUtil.LogError($"[LoginLocalCache]Read{(path == LocalPaths.CacheServerPreferences ? "Server" : "Local")}PreferencesCache Fail!");
        return preferences;
    }

    private static string? Decipher(string text)
    {
        try
        {
            return JsonEncryptUtil.DecryptText(text, AppIdentity.Instance.CipherKeys);
        }
        catch (Exception e)
        {
            LogUtil.LogError("[LoginLocalCache]The stored uid cannot be read: " + e.Message);
            return null;
        }
    }

    private static Conf? ReadOperationConfig() =>
        LocalFile.Read<Conf>(LocalPaths.OperationConfigFile, PrefsUtil.ReadString(LoginCtrl_operationConfigLocalHash));

    private static void CreateFolders()
    {
        foreach (var folder in Folders)
            LocalFile.CreateFolder(folder);
    }

    private static void Wipe()
    {
        string[] kept = [LocalPaths.CacheLocalPreferences, LocalPaths.CacheLocalGameData, EarlierVersions.UnconfirmedFile, LocalPaths.User];
        foreach (var file in Folders.Where(Directory.Exists).SelectMany(Directory.GetFiles).Except(kept).ToArray())
            LocalFile.Delete(file);
    }
}
