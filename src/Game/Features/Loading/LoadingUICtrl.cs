namespace Quillmoor;

/// <summary>Shows the loading screen while a scene loads, and the reconnect screen if the login takes too long.</summary>
public sealed class LoadingUICtrl() : ScreenCtrl<LoadingUI>(UICtrlMsg.LoadingOpen, UICtrlMsg.LoadingClose)
{
    private const double LoginTimeout = 5;

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenLoading;

    protected override void AddListeners()
    {
        base.AddListeners();
        AppDispatcher.AddListener(AppMsg.ShowLoadingUI, OpenUI);
        AppDispatcher.AddListener(AppMsg.HideLoadingUI, CloseUI);
        AppDispatcher.AddListener(AppMsg.SetLoadingUIText, ShowText);
        AppDispatcher.AddListener(AppMsg.SetLoadingUIProgress, ShowProgress);
        AppDispatcher.AddListener(AppMsg.PreferencesParseError, OpenReconnect);
        AppDispatcher.AddListener(AppMsg.ConfigParseError, OpenReconnect);
        AppDispatcher.AddListener(AppMsg.GameSettingsRequest, WaitForLogin);
        CtrlDispatcher.AddListener(CtrlMsg.FirstLoginDone, StopWaiting);
        CtrlDispatcher.AddListener(CtrlMsg.ReLoginDone, StopWaiting);
    }

    protected override void OnDispose() => StopWaiting();

    private void ShowProgress(int percent) => View?.SetLoadingValue(percent);

    /// <summary>Shows a text. The names of the loading stages are hidden, because they mean nothing to a player.</summary>
    private void ShowText(string text) => View?.SetLoadingText(Enum.TryParse<LoadingStage>(text, out _) ? "" : text);

    private void OpenReconnect() => UICtrlDispatcher.Dispatch(UICtrlMsg.ReconnectOpen);

    private void WaitForLogin() => TimerUtil.GetSimpleTimer().AddTimer(LoginTimeout, OpenReconnect);

    private void StopWaiting() => TimerUtil.GetSimpleTimer().RemoveTimer(OpenReconnect);
}
