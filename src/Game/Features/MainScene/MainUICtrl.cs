namespace Quillmoor;

/// <summary>Opens the lobby's frame and brings the board into the world.</summary>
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

    /// <summary>Late, so that whoever has something to say to the player first can do so.</summary>
    private static void StartPlaying() => GameDispatcher.Instance.Dispatch(GameMsg.GoGame);

    /// <summary>The board is made once and only shown again afterwards.</summary>
    private static void EnterGamePlay()
    {
        if (FrameRoots.Find(FrameRoots.GamePlay) is { } root)
            root.Active = true;
        else
            FrameRoots.Create(FrameRoots.GamePlay).Add<GamePlayWorld>();
    }
}
