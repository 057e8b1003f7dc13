namespace Quillmoor;

/// <summary>Logs the player in at the start and after each lost connection, and passes the answer on to the game.</summary>
public sealed class LoginCtrl : BaseCtrl
{
    private const string MustDelayError = "RELOGIN MUST DELAY";
    private const string MustUpdateError = "MUST UPDATE";
    private const string ConnectDelay = EventNames.networkavailable_connect_delay;
    private const double SucceedLimit = 120_000;
    private const double AnswerLimit = 10;
    private const double NewDayRetryDelay = 60;

    private bool isFirstLoginDone;

    public static LoginCtrl Instance => ModuleMgr.GetCtrl<LoginCtrl>();

    /// <summary>True while the server has forbidden a new login.</summary>
    public bool IsDelayLogin { get; private set; }

    /// <summary>True while the login waits for the player's answer to an update.</summary>
    public bool IsApkUpdatePending { get; private set; }

    /// <summary>Number of successful logins in this run.</summary>
    public int LoginCount { get; private set; }

    private static SimpleTimer Later => TimerUtil.GetSimpleTimer();

    private static ChannelMgr Stats => ChannelMgr.Instance;

    public void CheckLocalCache() => LoginLocalCache.CheckVersion();

    /// <summary>Connects and then sends the login. Returns true if an attempt has started.</summary>
    public bool ConnectLogin()
    {
        if (IsDelayLogin)
        {
            LogUtil.Log("[LoginCtrl]ConnectLogin Fail: Need DelayLogin");
            return false;
        }
        LogUtil.Log("[LoginCtrl]ConnectLogin");
        NetState.Instance.IsLoggedIn = false;
        var isStarted = WSNetMgr.Instance.Connect(SendLoginRequest);
        if (isStarted || NetConfig.IsNetworkAvailable || WSNetMgr.Instance.IsConnected)
            Stats.StartTimedEvent(ConnectDelay);
        else if (!AppIdentity.Instance.WeakNetworkMode)
            AppDispatcher.Dispatch(AppMsg.NeedDelayLogin);
        return isStarted;
    }

    /// <summary>Sends another login over the open connection at midnight, because the server counts days by logins.</summary>
    public void LoginForNewDay()
    {
        if (NetState.IsOnline)
            SendLoginRequest();
    }

    /// <summary>Starts the game without the server, with the stored answer of the last login.</summary>
    public void LoginOffline()
    {
        ReportConnection();
        WeakNetworkCtrl.Instance.SetWeakMode(true);
        if (WeakNetworkCtrl.GetCachedLogin() is { } answer)
            OnLoginResp(answer);
    }

    protected override void AddServerListeners() => WSNetDispatcher.Instance.AddPriorityListener<S2C_reg_login>(OnServerAnswer);

    private static void ReportConnection()
    {
        Stats.SendEventParam(EventNames.ws_best_url, WSNetMgr.Instance.CurrentUrl);
        Stats.EndTimedEvent(ConnectDelay);
    }

    private void SendLoginRequest()
    {
        ReportConnection();
        WeakNetworkCtrl.Instance.SetWeakMode(false);
        var request = new C2S_reg_login { data = new() };
        LoginClientInfo.Fill(request.data);
        LoginLocalCache.FillOperationConfigHash(request.data);
        ReconnectCtrl.Instance.ResetReconnect();
        request.data.relogin = LoginCount > 0;
        WSNetMgr.Instance.SetNetStatus(NetStatus.Logining);
        WSNetMgr.Instance.ImmediateSend(request);
        Later.AddTimer(AnswerLimit, OnLoginSilent);
    }

    private static void OnLoginSilent()
    {
        if (!NetState.Instance.IsLoggedIn)
            UICtrlDispatcher.Dispatch(UICtrlMsg.ReconnectShow);
    }

    /// <summary>Handles the server's answer. It may arrive after the player has started without the server.</summary>
    private void OnServerAnswer(S2C_reg_login answer)
    {
        if (WeakNetworkCtrl.Instance.IsInWeakMode && string.IsNullOrEmpty(answer.err))
            WeakNetworkCtrl.Instance.SetWeakMode(false);
        OnLoginResp(answer);
    }

    private void OnLoginResp(S2C_reg_login answer)
    {
        Later.RemoveTimer(OnLoginSilent);
        if (NetState.IsOnline && answer.err != MustUpdateError && IsRefusal(answer.err))
            DelayNewDay(answer);
        else if (answer.err == MustDelayError)
            DelayLogin(answer.data?.must_delay ?? 0);
        else if (answer.err == MustUpdateError && AppConst.Instance.LoginFlag && CheckApkUpdate(answer))
            return;
        else if (IsRefusal(answer.err) || answer.data == null)
            Refuse(answer.err);
        else
            Succeed(answer);
    }

    /// <summary>Returns true if the server refuses the login. "MUST UPDATE" counts only in builds that support updates.</summary>
    private static bool IsRefusal(string? error) => !string.IsNullOrEmpty(error) && (error != MustUpdateError || AppConst.Instance.LoginFlag);

    /// <summary>Repeats a refused login for a new day later. The player stays logged in.</summary>
    private void DelayNewDay(S2C_reg_login answer)
    {
        LogUtil.LogWarning("[LoginCtrl]Login For New Day Refused: " + answer.err);
        WSNetMgr.Instance.SetNetStatus(NetStatus.LoginSuccess);
        Later.AddTimer(Math.Max(NewDayRetryDelay, answer.data?.must_delay ?? 0), LoginForNewDay);
    }

    private void DelayLogin(double delay)
    {
        LogUtil.Log("[LoginCtrl]Login Must Delay: " + delay.ToString(CultureInfo.InvariantCulture));
        IsDelayLogin = true;
        WSNetMgr.Instance.SetNetStatus(NetStatus.LoginFailed_MustDelay);
        var seconds = (int)MathF.Ceiling((float)delay);
        CtrlDispatcher.Dispatch(CtrlMsg.LoginMustDelay, seconds);
        Later.AddTimer(seconds, OnDelayLoginOver);
    }

    private void OnDelayLoginOver()
    {
        IsDelayLogin = false;
        ConnectLogin();
        CtrlDispatcher.Dispatch(CtrlMsg.LoginDelayOver);
    }

    /// <summary>Shows the reconnect screen after a refused login.</summary>
    private static void Refuse(string? error)
    {
        LogUtil.LogError("[LoginCtrl]Login Resp Error: " + error);
        UICtrlDispatcher.Dispatch(UICtrlMsg.ReconnectShow);
        AppFacade.ShowToast("Login server error!");
    }

    private void Succeed(S2C_reg_login answer)
    {
        LogUtil.Log("[LoginCtrl]LoginSucceed");
        NetState.Instance.IsLoggedIn = !WeakNetworkCtrl.Instance.IsInWeakMode;
        WSNetMgr.Instance.SetNetStatus(NetStatus.LoginSuccess);
        answer.sequenceNumber = ++LoginCount;
        if (IsApkUpdatePending)
            return;
        if (LoginCount == 1)
        {
            Stats.EndTimedEvent(EventNames.login_succeed, SucceedLimit);
            if (ProjectApplication.Instance.IsNewInstall)
                Stats.EndTimedEvent(EventNames.new_user_login_succeed, SucceedLimit);
        }
        if (!AppConst.Instance.LoginFlag || !CheckApkUpdate(answer))
            LoginProcess(answer);
    }

    /// <summary>Returns true if the login has to wait for the player's answer to an update.</summary>
    private bool CheckApkUpdate(S2C_reg_login answer)
    {
        if (answer.data?.update is not { } update)
            return false;
        if (update.must)
        {
            LogUtil.Log("[LoginCtrl]Must Need Update Apk");
            IsApkUpdatePending = true;
            UICtrlDispatcher.Dispatch(UICtrlMsg.MandatoryUpdate, update);
            return true;
        }
        if (NetState.Instance.IsMainSceneShown || answer.sequenceNumber != 1)
            return false;
        LogUtil.Log("[LoginCtrl]Need Update Apk");
        IsApkUpdatePending = true;
        UICtrlDispatcher.Dispatch(UICtrlMsg.OptionalUpdate, new UpdateNotice(update, () => LoginProcess(answer)));
        return true;
    }

    private void LoginProcess(S2C_reg_login answer)
    {
        IsApkUpdatePending = false;
        var data = answer.data!;
        var uid = data.uid ?? "";
        AppFacade.UserInfo = new UserInfo { Uid = uid };
        Action[] steps =
        [
            () => WeakNetworkCtrl.SaveLoginCache(answer),
            () => WeakNetworkCtrl.Instance.ReconcilePreferences(data),
            () => LoginLocalCache.SetLocalUid(uid),
            () => LoginLocalCache.ApplyOperationConfig(data),
            () => ApplyLoginData(answer),
            () => ConfigureChannel(uid, data),
            () => CtrlDispatcher.Dispatch(CtrlMsg.LoginConfigured),
        ];
        // A failing step must not stop the others.
        foreach (var step in steps)
            GameRun.Current.Guard(step, nameof(LoginCtrl));
        if (WeakNetworkCtrl.Instance.IsInWeakMode)
            LoginFinish();
        else if (WSNetMgr.Instance.IsWssMode)
            LoginWssConfig.OnLoginReply(data, LoginFinish);
        else
            LoginObsoleteConfig.CheckGameSettings(data, LoginFinish);
    }

    private static void ApplyLoginData(S2C_reg_login answer)
    {
        var model = Model<LoginModel>();
        var data = answer.data!;
        model.data = data;
        model.loginTime = TimeMgr.Instance.GetLocalTimestamp();
        model.loginDays = data.login_days;
        model.loginCount = data.login_cnt;
        model.isNewPlayer = data is { login_days: 1, login_cnt: 1 };
        InfoCtrl.MergeLoginInfo(answer);
    }

    private static void ConfigureChannel(string uid, S2C_reg_login_data data)
    {
        var channel = Channel.Current;
        channel.SendUID(uid);
        channel.OnProfileSignIn(data.invite_code ?? "");
        if (data.conf?.client?.ad_limit is { } limit)
            channel.SetAdLimitConfig(JsonUtil.ToJson(limit));
        if (data.conf?.client?.interstitial_time_interval is { } interval and not 0)
            channel.SetInterstitialAdInterval(interval);
        if (data.conf?.ads is { } ads)
            channel.SetAdConfig(JsonUtil.ToJson(ads));
        if (data.conf?.adjust_event is { } events)
            channel.SetTrackEventTokenMap(JsonUtil.ToJson(events));
    }

    private void LoginFinish()
    {
        if (WeakNetworkCtrl.Instance.CheckCanOffline())
            LogUtil.Log("[LoginCtrl]Can Offline Mode");
        if (WeakNetworkCtrl.Instance.IsInWeakMode)
        {
            LogUtil.Log("[LoginCtrl]WeakNetworkLogin");
            isFirstLoginDone = true;
            CtrlDispatcher.Dispatch(CtrlMsg.OfflineLoginDone);
        }
        else
        {
            LogUtil.Log("[LoginCtrl]InvitedCode: " + Model<LoginModel>().data!.invite_code);
            GameRun.Current.Guard(ReportLogin, nameof(LoginCtrl));
            Announce();
        }
        Stats.SendAppEvent("fb_mobile_activate_app");
    }

    private static void ReportLogin()
    {
        Stats.OnSendAdwords();
        CoreSDK.Current.OnLoginSuccess(AppFacade.UserInfo!.Uid, WSNetMgr.Instance.CurrentUrl);
    }

    private void Announce()
    {
        if (isFirstLoginDone)
        {
            CtrlDispatcher.Dispatch(CtrlMsg.ReLoginDone, LoginCount);
            return;
        }
        isFirstLoginDone = true;
        CtrlDispatcher.Dispatch(CtrlMsg.FirstLoginDone);
    }
}

/// <summary>An optional update of the game. <paramref name="Continue"/> continues the login when the player closes the offer.</summary>
public sealed record UpdateNotice(Update Update, Action Continue);
