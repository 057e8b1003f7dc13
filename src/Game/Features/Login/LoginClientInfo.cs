namespace Quillmoor;

/// <summary>Fills the login request with facts about the device and the build.</summary>
public static class LoginClientInfo
{
    private static readonly string[] Sections = ["invite_wakeup", "invite", "redeem_spec_coin_history"];
    private static readonly string[] CoinSections = [C2S_info.SPEC_COINs, C2S_info.SPEC_COIN_records];

    public static void Fill(C2S_reg_login_data request, IReadOnlyList<string>? extraSections = null)
    {
        var channel = Channel.Current;
        request.ver_code = channel.GetVerCode();
        request.pg = channel.GetPackageName();
        request.d = channel.IsDebug();
        request.info = MakeInfo(channel, request);
        request.network_config = [];
        if (channel.IsProxy())
            request.network_config.Add("Proxy");
        if (channel.IsVPN())
            request.network_config.Add("VPN");
        request.crypt_info = new CryptInfo
        {
            uid = LoginLocalCache.GetLocalUid(),
            aid = LoginLocalCache.KeepAid(channel.GetAid()),
            umid = channel.GetUmid(),
            idfa = channel.GetIdfa(),
            ids = JsonUtil.FromJson<Dictionary<string, string>>(channel.GetIds() is { Length: > 0 } ids ? ids : "{}"),
            hash = channel.GetHash(),
        };
        request.extra_fields = [.. Sections, .. FeatureSwitch.isOpenPPRedeem ? CoinSections : [], .. extraSections ?? []];
        request.game_settings = true;
        if (!WSNetMgr.Instance.IsWssMode)
            return;
        request.game_settings_info = new GameSettingsReqInfo { zip = true, hash = "" };
        LoginWssConfig.FillLoginRequest(request);
    }

    private static Info MakeInfo(BaseChannel channel, C2S_reg_login_data request)
    {
        var size = GameRun.Current.Host.ScreenSize;
        return new Info
        {
            lang = channel.GetLang(),
            ver = channel.GetVer(),
            dev_fac = channel.GetDevFac(),
            channel = channel.GetChannel(),
            ver_code = request.ver_code,
            sdk_int = channel.GetSdkInt(),
            pg = request.pg,
            resolution = string.Create(CultureInfo.InvariantCulture, $"{size.Width}x{size.Height}"),
            dev_model = channel.GetDevModel(),
            network = channel.GetNetwork(),
            tz = TimeMgr.Instance.GetUtcOffsetHours(),
            imsi = channel.GetImsi(),
            os_ver = channel.GetOsVer(),
        };
    }
}
