using static Quillmoor.CS603_gameWindows;

namespace Quillmoor;

/// <summary>Blocks input while the game waits, for example for the server. A spinner appears after a moment, and the wait has a timeout.</summary>
public sealed class GameLoadingUI : BaseUI<com_gameLoading>
{
    private const double SpinnerDelay = 0.5;
    private const double Timeout = 5;
    private static readonly WaitRequest DefaultRequest = new(10);
    private WaitRequest request = DefaultRequest;

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.System;
        info.HasMask = info.DisableSceneRaycast = true;
        info.MaskColor = SKColors.Transparent;
    }

    protected override void OnOpenBefore() => SetSpinnerVisible(false);

    protected override void OnOpen()
    {
        request = Ctrl<GameLoadingUICtrl>().Param ?? DefaultRequest;
        TimerUtil.GetSimpleTimer().AddTimer(SpinnerDelay, ShowSpinner);
    }

    protected override void OnClose()
    {
        TimerUtil.GetSimpleTimer().RemoveTimer(ShowSpinner);
        TimerUtil.GetSimpleTimer().RemoveTimer(OnWaitTimeout);
    }

    private void ShowSpinner()
    {
        SetSpinnerVisible(true);
        Panel.TurnMove.Play(times: -1);
        if (request.WaitTime > 0)
            TimerUtil.GetSimpleTimer().AddTimer(Timeout, OnWaitTimeout);
    }

    private void OnWaitTimeout()
    {
        request.Action?.Invoke();
        RequestClose();
    }

    private void SetSpinnerVisible(bool visible)
    {
        foreach (var child in Panel.Children)
            child.Visible = visible || child == Mask;
    }
}

public sealed class GameLoadingUICtrl() : ScreenCtrl<GameLoadingUI, WaitRequest?>(UICtrlMsg.GameLoadingOpen, UICtrlMsg.GameLoadingClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenGameLoading;

    protected override bool OpensEmpty => true;

    protected override void AddListeners()
    {
        base.AddListeners();
        UICtrlDispatcher.AddListener(UICtrlMsg.GameLoadingShow, () => OpenUI(null));
        AppDispatcher.AddListener(AppMsg.ShowWaiting, () => OpenUI(null));
        AppDispatcher.AddListener(AppMsg.ShowWaitingTimeout, OpenUI);
        AppDispatcher.AddListener(AppMsg.HideWaiting, CloseUI);
    }
}
