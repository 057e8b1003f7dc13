namespace Quillmoor;

/// <summary>Opens the reconnect screen when the connection is lost, and closes it after the next login.</summary>
public sealed class ReconnectUICtrl() : ScreenCtrl<ReconnectUI>(UICtrlMsg.ReconnectOpen, UICtrlMsg.ReconnectClose)
{
    private const double LoginTimeout = 10;

    private static readonly Msg[] Losses = [AppMsg.NeedDelayLogin, AppMsg.NetUnreachable, AppMsg.NetClosed, AppMsg.NetError, AppMsg.NetSignal38];
    private static readonly BaseMsg[] Logins = [CtrlMsg.OfflineLoginDone, CtrlMsg.FirstLoginDone, CtrlMsg.ReLoginDone];

    private bool isAllowed = true;

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenReconnect;

    private static NetStatus Status => WSNetMgr.Instance.NetStatus;

    protected override bool CanOpen =>
        isAllowed && NetState.Instance.ReconnectUIAllowed && WeakNetworkCtrl.Instance.OfflineNotPossible() && !GameFlags.Instance.IsUpdateViewOpen;

    public override void CloseUI()
    {
        if (View == null)
            return;
        base.CloseUI();
        UICtrlDispatcher.Dispatch(UICtrlMsg.GameLoadingClose);
    }

    /// <summary>Reconnects, unless the server has set a delay or the received data is damaged.</summary>
    public static void Retry()
    {
        if (Status is NetStatus.LoginFailed_MustDelay or NetStatus.PreferencesParseError or NetStatus.ConfigParseError)
            return;
        UICtrlDispatcher.Dispatch(UICtrlMsg.GameLoadingOpen, null);
        if (!LoginCtrl.Instance.ConnectLogin() && !WSNetMgr.Instance.IsConnecting)
            UICtrlDispatcher.Dispatch(UICtrlMsg.GameLoadingClose);
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        UICtrlDispatcher.AddListener(UICtrlMsg.ReconnectShow, OpenUI);
        UICtrlDispatcher.AddListener(UICtrlMsg.ReconnectAllowedOpen, AllowAndOpen);
        UICtrlDispatcher.AddListener(UICtrlMsg.ReconnectAllowedClose, Forbid);
        CtrlDispatcher.AddListener(CtrlMsg.LoginMustDelay, ShowCountdown);
        CtrlDispatcher.AddListener(CtrlMsg.LoginDelayOver, HideCountdown);
        CtrlDispatcher.AddListener(CtrlMsg.UpdateClosed, OpenWithoutNetwork);
        ChannelDispatcher.Instance.AddListener(ChannelRawMsg.NetworkDisconnected, OpenUI);
        AppDispatcher.AddListener(AppMsg.NetConnected, StopLoginCheck);
        AppDispatcher.AddListener(AppMsg.NetConnecting, StartLoginCheck);
        foreach (var login in Logins)
            CtrlDispatcher.AddListener(login, CloseUI);
        foreach (var loss in Losses)
            AppDispatcher.AddListener(loss, OpenAfterLoss);
    }

    private void AllowAndOpen()
    {
        if (Status == NetStatus.LoginSuccess)
            return;
        isAllowed = true;
        OpenUI();
    }

    private void Forbid() => isAllowed = false;

    private void ShowCountdown(int seconds)
    {
        OpenUI();
        View?.ShowCountdown(seconds);
    }

    private void HideCountdown()
    {
        OpenUI();
        View?.HideCountdown();
    }

    private void OpenWithoutNetwork()
    {
        if (!NetConfig.IsNetworkAvailable && !WSNetMgr.Instance.IsConnected)
            OpenUI();
    }

    private void OpenAfterLoss()
    {
        UICtrlDispatcher.Dispatch(UICtrlMsg.GameLoadingClose);
        OpenUI();
    }

    private void StartLoginCheck() => TimerUtil.GetSimpleTimer().AddTimer(LoginTimeout, AllowAndOpen);

    private void StopLoginCheck() => TimerUtil.GetSimpleTimer().RemoveTimer(AllowAndOpen);
}
