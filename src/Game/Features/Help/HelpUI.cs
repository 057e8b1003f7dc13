using static Quillmoor.G007_help;

namespace Quillmoor;

/// <summary>Explains blocks and tools before a new player's first game.</summary>
public sealed class HelpUI : BaseUI<com_help>
{
    protected override void OnConfig(UIInfo info) => info.SetPopup(sound: GameAudioConst.TutorialPopup);

    /// <summary>Puts the pictures on the side where Arabic lines start.</summary>
    protected override void OnCreate()
    {
        if (UIMgr.UILanguage != "ar")
            return;
        foreach (var child in Panel.Children.Where(child => child != Mask))
            child.X = Panel.Width - child.X - child.Width;
    }
}

/// <summary>Opens the help. Closing it marks the help as read and starts the game a moment later.</summary>
public sealed class HelpUICtrl() : ScreenCtrl<HelpUI, TaskStep?>(UICtrlMsg.HelpOpen, UICtrlMsg.HelpClose)
{
    private const double StartDelay = 0.3;
    private TaskStep? waiting;

    protected override bool IsQueued => true;

    protected override bool OpensEmpty => true;

    public override void OpenUI(TaskStep? step)
    {
        waiting = step;
        base.OpenUI(step);
    }

    public override void CloseUI()
    {
        if (View != null)
            QMLocalDataCtrl.Instance.HasPropTutorial = true;
        base.CloseUI();
        waiting?.FinishAfter(StartDelay);
        waiting = null;
    }
}
