using static Quillmoor.G008_pause;

namespace Quillmoor;

/// <summary>Sound, vibration and the ways out of a run.</summary>
public sealed class PauseUI : BaseUI<com_pause>
{
    private SettingModel model = null!;

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.Top;
        info.DisableSceneRaycast = info.HasMask = info.OpenAnim = true;
        info.MaskColor = SKColors.Black.WithAlpha(235);
    }

    protected override void OnBindModels() => model = Model<SettingModel>();

    protected override void OnCreate()
    {
        Panel.Close.OnClick(RequestClose);
        Panel.Resume.OnClick(RequestClose);
        Panel.Sound.OnClick(SwitchSound);
        Panel.Vibration.OnClick(SwitchVibration);
        Panel.Lobby.OnClick(GoToLobby);
        Panel.End.OnClick(EndRun);
        Panel.Exchange.OnClick(OpenCards);
    }

    protected override void OnOpen(object? param)
    {
        ShowSwitches();
        ShowExchange();
    }

    protected override void AddListeners() => CtrlDispatcher.AddListener(CtrlMsg.GiftsSwitchChanged, ShowExchange);

    private void ShowExchange() => Panel.Exchange.Visible = Model<InfoModel>().IsGiftsOn;

    private void ShowSwitches()
    {
        Panel.Sound.ContSelectPage.SelectedIndex = AudioMgr.Instance.IsOpenEffect ? 0 : 1;
        Panel.Vibration.ContSelectPage.SelectedIndex = VibrateUtil.IsOpenVibration ? 0 : 1;
    }

    private void SwitchSound()
    {
        model.SetSound(!AudioMgr.Instance.IsOpenEffect);
        ShowSwitches();
    }

    private void SwitchVibration()
    {
        model.SetVibration(!VibrateUtil.IsOpenVibration);
        ShowSwitches();
    }

    private void GoToLobby()
    {
        UICtrlDispatcher.Dispatch(UICtrlMsg.BackToMain);
        UICtrlDispatcher.Dispatch(UICtrlMsg.ReturnToLobby);
        RequestClose();
    }

    private void EndRun()
    {
        UICtrlDispatcher.Dispatch(UICtrlMsg.EndRun);
        RequestClose();
        GameDispatcher.Dispatch(GameMsg.GoRestart);
        InterstitialCtrl.Instance.ShowInterstitial();
    }

    private void OpenCards()
    {
        RequestClose();
        ExchangeUtil.OpenExchangeMain();
    }
}

/// <summary>The Escape key opens the pause while the board can be played, and closes it.</summary>
public sealed class PauseUICtrl : ScreenCtrl<PauseUI>
{
    protected override uint OpenId => UICtrlMsg.PauseOpen;

    protected override uint CloseId => UICtrlMsg.PauseClose;

    protected override void AddListeners()
    {
        base.AddListeners();
        AppDispatcher.AddListener(AppMsg.ClickAppEscape, OnEscape);
    }

    private void OnEscape()
    {
        if (View is { IsClosed: false })
            CloseUI();
        else if (GamePlayWorld.Current is { IsAtRest: true } && CameraMgr.Instance.IsRaycastEnabled)
            OpenUI();
    }
}
