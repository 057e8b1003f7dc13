namespace Quillmoor;

/// <summary>Reconnects after a lost connection. The delay doubles with each failed attempt.</summary>
public sealed class ReconnectCtrl : BaseCtrl
{
    private const double FirstDelay = 1;
    private const double MaxDelay = 60;
    private const double WatchInterval = 10;

    private bool isAutoReconnecting;
    private bool isWaiting;
    private int attempts;
    private double delay = FirstDelay;
    private TimerTask? watchdog;

    public static ReconnectCtrl Instance => ModuleMgr.GetCtrl<ReconnectCtrl>();

    private static WSNetMgr Net => WSNetMgr.Instance;

    private static SimpleTimer Later => TimerUtil.GetSimpleTimer();

    /// <summary>Resets the delay. Called when the connection is open and the login is sent.</summary>
    public void ResetReconnect()
    {
        Later.RemoveTimer(Attempt);
        isAutoReconnecting = isWaiting = false;
        attempts = 0;
        delay = FirstDelay;
    }

    public void AutoReConnectLogin()
    {
        var isPaused = AppFacade.App?.IsAppPause == true;
        var isAvailable = NetConfig.IsNetworkAvailable;
        var isDelayed = LoginCtrl.Instance.IsDelayLogin;
        LogUtil.LogFormat("[LoginCtrl]AutoReConnectLogin IsAppPause:{0} IsConnected:{1} IsNetAvailable:{2} isDelayLogin:{3} isAutoReConnecting:{4}",
            isPaused, Net.IsConnected, isAvailable, isDelayed, isAutoReconnecting);
        NetState.Instance.IsLoggedIn = false;
        if (isPaused || Net.IsConnected || !isAvailable || isDelayed || isAutoReconnecting)
            return;
        isAutoReconnecting = isWaiting = true;
        if (++attempts >= 2)
            delay = Math.Min(delay * 2, MaxDelay);
        Later.AddTimer(delay, Attempt);
    }

    protected override void AddListeners()
    {
        ChannelDispatcher.Instance.AddPriorityListener(ChannelRawMsg.NetworkConnected, OnNetworkConnected);
        MainThreadDispatcher.Instance.AddPriorityListener(MainThreadMsg.ApplicationResumeFromPause, OnAppResumed);
        AppDispatcher.AddPriorityListener(AppMsg.NetUnreachable, OnConnectionLost);
        AppDispatcher.AddPriorityListener(AppMsg.NetClosed, OnConnectionLost);
        AppDispatcher.AddPriorityListener(AppMsg.NetError, OnConnectError);
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, StartWatchdog);
    }

    protected override void OnDispose()
    {
        watchdog?.Stop();
        Later.RemoveTimer(Attempt);
    }

    private void Attempt()
    {
        isWaiting = false;
        if (Net.IsConnected || LoginCtrl.Instance.IsDelayLogin || LoginCtrl.Instance.ConnectLogin())
            return;
        if (Net.IsConnected || !NetConfig.IsNetworkAvailable)
            return;
        isAutoReconnecting = false;
        AutoReConnectLogin();
    }

    /// <summary>Ends a running attempt, which has failed. A scheduled attempt stays.</summary>
    private void OnConnectionLost()
    {
        if (!isWaiting)
            isAutoReconnecting = false;
        AutoReConnectLogin();
    }

    private void OnConnectError()
    {
        ChannelMgr.Instance.SendEventParam(EventNames.networkavailable_connect_error, Channel.Current.GetNetwork() ?? "");
        OnConnectionLost();
    }

    private void OnNetworkConnected()
    {
        if (Net.IsConnectRequested)
            StartAfresh();
    }

    private void OnAppResumed()
    {
        if (Net.IsConnectRequested && AppFacade.LoadingStage >= LoadingStage.ConnectLogin && !Net.IsConnected && NetConfig.IsNetworkAvailable)
            StartAfresh();
    }

    private void StartWatchdog()
    {
        watchdog?.Stop();
        watchdog = TimerUtil.GetTimer().AddLoopTimer(WatchInterval, _ => Watch());
    }

    /// <summary>Reconnects if no message has reported the loss. It also shortens the long delays for players who are in the lobby.</summary>
    private void Watch()
    {
        if (!Net.IsConnected && !Net.IsConnecting && NetConfig.IsNetworkAvailable)
            StartAfresh();
    }

    private void StartAfresh()
    {
        ResetReconnect();
        AutoReConnectLogin();
    }
}
