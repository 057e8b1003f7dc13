using static Quillmoor.PrefsKeyConst;

namespace Quillmoor;

/// <summary>Stores the tables that a TLS server sends with the login, and reports their hash to the server.</summary>
public static class LoginWssConfig
{
    public static void FillLoginRequest(C2S_reg_login_data request)
    {
        var hash = PrefsUtil.ReadString(LoginCtrl_wssServerConfigLocalHash);
        if (LocalPaths.IsPlainName(hash) && IsReadable(hash))
        {
            Use(hash);
            LogUtil.Log("[LoginWssConfig]Curr WssServerConfigVersion: " + hash);
        }
        else if ((hash = AppConst.Instance.BuildStamp) == VOConst.EmptyVersion)
        {
            return;
        }
        else
        {
            Use(hash);
            LogUtil.Log("[LoginWssConfig]Curr ConfigInternalVersion: " + hash);
        }
        request.game_settings_info!.hash = hash;
    }

    public static void OnLoginReply(S2C_reg_login_data reply, Action done)
    {
        if (reply.game_settings_info is { } info)
        {
            LogUtil.LogFormat("[LoginWssConfig]Server WssGameConfig Curr_Ver: {0} | Latest_Ver: {1}", info.cur_ver, info.latest_ver);
            LogUtil.Log("[LoginWssConfig]Server WssGameConfig Hash: " + info.hash);
            if (!string.IsNullOrEmpty(info.zip))
                SaveConfig(info.hash ?? "", info.zip);
        }
        else
        {
            LogUtil.Log("[LoginWssConfig]Login to the server and cancel the offline login");
        }
        done();
    }

    public static bool HasLocalConfig() =>
        PrefsUtil.HasKey(LoginCtrl_wssServerConfigLocalHash) && Directory.Exists(LocalPaths.WssConfigFolder) && Directory.EnumerateFiles(LocalPaths.WssConfigFolder).Any();

    public static bool IsLocalConfigValid() => PrefsUtil.ReadString(LoginCtrl_wssServerConfigLocalHash) is var hash && LocalPaths.IsPlainName(hash) && IsReadable(hash);

    /// <summary>Stores new tables and then deletes the old ones. Unreadable tables are dropped, and the game keeps the old ones.</summary>
    private static void SaveConfig(string hash, string zip)
    {
        try
        {
            if (!LocalPaths.IsPlainName(hash))
                throw new InvalidDataException("The hash is not a valid file name");
            var path = LocalPaths.WssConfigFile(hash);
            if (!LocalFile.WriteText(path, ZipUtil.DecompressString(zip), hash))
                return;
            foreach (var old in Directory.GetFiles(LocalPaths.WssConfigFolder).Where(file => Path.GetFileName(file) != Path.GetFileName(path)))
                LocalFile.Delete(old);
            Use(hash);
            PrefsUtil.WriteString(LoginCtrl_wssServerConfigLocalHash, hash);
            LogUtil.Log("[LoginWssConfig]Update WssServerConfig Succeed: " + AppConst.Instance.WssConfigName);
        }
        catch (Exception e)
        {
            LogUtil.LogError("[LoginWssConfig]The server's configuration was dropped: " + e.Message);
        }
    }

    private static void Use(string hash)
    {
        AppConst.Instance.WssConfigVersion = hash;
        AppConst.Instance.WssConfigName = "W" + hash;
    }

    private static bool IsReadable(string hash) =>
        LocalFile.Read<Dictionary<string, object>>(LocalPaths.WssConfigFile(hash), hash) is { Count: > 0 };
}
