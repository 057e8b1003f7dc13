namespace Quillmoor;

/// <summary>Opens the main screen and creates the board.</summary>
public sealed class MainUICtrl() : ScreenCtrl<MainUI>(UICtrlMsg.MainOpen, UICtrlMsg.MainClose)
{
    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, OnMainSceneStart);
        CtrlDispatcher.AddLateListener(CtrlMsg.MainSceneAfterStart, StartPlaying);
        UICtrlDispatcher.AddListener(UICtrlMsg.LeaveMain, CloseUI);
        UICtrlDispatcher.AddListener(UICtrlMsg.BackToMain, OpenUI);
        UICtrlDispatcher.AddListener(UICtrlMsg.EnterGamePlay, EnterGamePlay);
    }

    private void OnMainSceneStart()
    {
        UICtrlDispatcher.Dispatch(UICtrlMsg.EnterGamePlay);
        OpenUI();
    }

    /// <summary>Runs as a late listener, so that the startup popups can open first.</summary>
    private static void StartPlaying() => GameDispatcher.Instance.Dispatch(GameMsg.GoGame);

    /// <summary>Creates the board, or shows it again.</summary>
    private static void EnterGamePlay()
    {
        if (FrameRoots.Find(FrameRoots.GamePlay) is { } root)
            root.Active = true;
        else
            FrameRoots.Create(FrameRoots.GamePlay).Add<GamePlayWorld>();
    }
}
