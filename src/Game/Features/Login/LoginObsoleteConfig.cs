using System.Text;
using static Quillmoor.PrefsKeyConst;

namespace Quillmoor;

/// <summary>Downloads the tables from the address in the login answer. The login continues when they are stored, or when the download has failed.</summary>
public static class LoginObsoleteConfig
{
    private const string Succeeded = EventNames.game_settings_url_success;
    private const string Failed = EventNames.game_settings_url_fail;
    private const int AttemptLimit = 2;
    private const double LateDelay = 10;

    public static bool HasObsoleteConfig() =>
        PrefsUtil.HasKey(LoginCtrl_configLocalUrl) && Directory.Exists(LocalPaths.ObsoleteConfigFolder) && Directory.EnumerateFiles(LocalPaths.ObsoleteConfigFolder).Any();

    public static bool IsObsoleteConfigValid() =>
        GetName(PrefsUtil.ReadString(LoginCtrl_configLocalUrl)) is { } name && LocalFile.Read<Dictionary<string, object>>(FileOf(name), name) is { Count: > 0 };

    public static void CheckGameSettings(S2C_reg_login_data answer, Action done)
    {
        if (answer.game_settings_url is not { Length: > 0 } url)
        {
            LogUtil.Log("[LoginObsoleteConfig]Login to the server and cancel the offline login");
            done();
            return;
        }
        if (GetName(url) is not { } name)
        {
            LogUtil.LogError("[LoginObsoleteConfig]The address of the configuration names no file");
            done();
            return;
        }
        AppConst.Instance.WssConfigVersion = AppConst.Instance.WssConfigName = name;
        var known = PrefsUtil.ReadString(LoginCtrl_configLocalUrl);
        if (known == url)
            LogUtil.Log("[LoginObsoleteConfig]Curr LocalConfigUrl: " + known);
        if (name == AppConst.Instance.BuildStamp || (known == url && IsObsoleteConfigValid()))
            done();
        else
            new Download(url, name, done).Start();
    }

    /// <summary>Returns the file name of an address without its extension, or null if it is not a plain name.</summary>
    private static string? GetName(string url)
    {
        var name = url[(url.LastIndexOf('/') + 1)..].Replace(".json", "", StringComparison.Ordinal);
        return LocalPaths.IsPlainName(name) ? name : null;
    }

    private static string FileOf(string name) => LocalPaths.ObsoleteConfigFolder + name + AppConst.BytesExtension;

    /// <summary>Downloads the tables. The login waits for two attempts. A third one follows later, for the next start.</summary>
    private sealed class Download(string url, string name, Action done)
    {
        private static LoginModel Model => ModuleMgr.Instance.GetModel<LoginModel>();

        public void Start()
        {
            Model.settingsAttempts++;
            AppDispatcher.Instance.Dispatch(AppMsg.GameSettingsRequest);
            HttpMgr.Instance.Send(url, OnAnswer, timeout: 5);
            ChannelMgr.Instance.SendEventParam(EventNames.game_settings_url_request, Model.settingsAttempts.ToString(CultureInfo.InvariantCulture));
            ChannelMgr.Instance.StartTimedEvent(Succeeded);
            ChannelMgr.Instance.StartTimedEvent(Failed);
            LogUtil.Log("[LoginObsoleteConfig]SendDownConfig: " + url);
        }

        private void OnAnswer(bool hasFailed, WebResult result)
        {
            ChannelMgr.Instance.CancelTimedEvent(hasFailed ? Succeeded : Failed);
            ChannelMgr.Instance.EndTimedEvent(hasFailed ? Failed : Succeeded);
            if (!hasFailed)
            {
                Save(result);
                LogUtil.Log("[LoginObsoleteConfig]Update Config Succeed");
                done();
            }
            else if (Model.settingsAttempts < AttemptLimit)
            {
                Start();
            }
            else
            {
                LogUtil.Log("[LoginObsoleteConfig]Update Config Failed");
                // Without a network the login cannot continue. The next login tries again.
                if (!NetConfig.IsNetworkAvailable)
                    return;
                TimerUtil.GetSimpleTimer().AddTimer(LateDelay, TryLate);
                done();
            }
        }

        private void TryLate() => HttpMgr.Instance.Send(url, OnLateAnswer, timeout: 10);

        private void OnLateAnswer(bool hasFailed, WebResult result)
        {
            if (hasFailed)
                return;
            Save(result);
            LogUtil.Log("[LoginObsoleteConfig]Save Update Config Succeed");
        }

        private void Save(WebResult result)
        {
            if (!LocalFile.WriteText(FileOf(name), Encoding.UTF8.GetString(result.Bytes), name))
                return;
            foreach (var old in Directory.GetFiles(LocalPaths.ObsoleteConfigFolder).Where(file => Path.GetFileName(file) != name + AppConst.BytesExtension))
                LocalFile.Delete(old);
            PrefsUtil.WriteString(LoginCtrl_configLocalUrl, url);
        }
    }
}
