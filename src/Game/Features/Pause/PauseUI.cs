using static Quillmoor.G008_pause;

namespace Quillmoor;

/// <summary>The pause menu: sound, vibration, cash cards, lobby, and the end of the run.</summary>
public sealed class PauseUI : BaseUI<com_pause>
{
    private const float ButtonGap = 28;

    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup();
        info.CloseAnim = false;
        info.MaskColor = SKColors.Black.WithAlpha(235);
    }

    protected override void OnCreate()
    {
        _ = new SettingSwitches(Panel.Sound, Panel.Vibration, Panel.Ground);
        Panel.Lobby.OnClick(GoToLobby);
        Panel.End.OnClick(AskToEndRun);
        Panel.Exchange.OnClick(OpenCards);
    }

    protected override void OnOpen() => ShowExchange();

    protected override void AddListeners() => CtrlDispatcher.AddListener(CtrlMsg.GiftsSwitchChanged, ShowExchange);

    private void ShowExchange() => UIUtil.ShowRow(Panel.Ground, Panel.Exchange, Panel.End.Height + ButtonGap, CommonUtil.Instance.IsGiftsOn());

    /// <summary>Closes the menu and returns to the lobby, which shows its buttons above the board.</summary>
    private void GoToLobby()
    {
        UICtrlDispatcher.Dispatch(UICtrlMsg.BackToMain);
        UICtrlDispatcher.Dispatch(UICtrlMsg.ReturnToLobby);
        RequestClose();
    }

    /// <summary>Asks for confirmation instead of showing the menu. "Continue" returns to the game.</summary>
    private void AskToEndRun()
    {
        RequestClose();
        AppFacade.ShowDialog(new DialogRequest(
            LangueText.GetText("End this run? The next one begins at level 1."), LangueText.GetText("End this run"), LangueText.GetText("Continue"), EndRun)
        {
            IsRisky = true,
        });
    }

    private static void EndRun()
    {
        GameDispatcher.Dispatch(GameMsg.GoRestart);
        InterstitialCtrl.Instance.ShowInterstitial();
    }

    private void OpenCards()
    {
        RequestClose();
        ExchangeUtil.OpenExchangeMain();
    }
}

/// <summary>Handles the Escape key. It closes the console, the top popup or the selected tool. Otherwise it opens the pause menu if the board can be played.</summary>
public sealed class PauseUICtrl() : ScreenCtrl<PauseUI>(UICtrlMsg.PauseOpen, UICtrlMsg.PauseClose)
{
    protected override void AddListeners()
    {
        base.AddListeners();
        AppDispatcher.AddListener(AppMsg.ClickAppEscape, OnEscape);
    }

    private void OnEscape()
    {
        if (LogViewer.IsShown)
        {
            DebuggerConsoleMB.Debugger!.Minimize();
            return;
        }
        if (UIMgr.Instance.GoBack() || GamePlayWorld.Current is not { IsAtRest: true } world || !CameraMgr.Instance.IsRaycastEnabled)
            return;
        UIUtil.PlayButtonSound();
        if (world.PropSystem.IsPropSelected)
            GameDispatcher.Dispatch(GameMsg.PropCancelled);
        else
            OpenUI();
    }
}
