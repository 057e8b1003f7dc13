using static Quillmoor.C502_wakeUp;

namespace Quillmoor;

/// <summary>Explains how to wake up friends.</summary>
public sealed class WakeUpRuleUI : BaseUI<com_rulePop>
{
    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup(sound: GameAudioConst.TutorialPopup);
        info.MaskClickClose = true;
    }
}

public sealed class WakeUpRuleUICtrl() : ScreenCtrl<WakeUpRuleUI>(UICtrlMsg.WakeUpRuleOpen, UICtrlMsg.WakeUpRuleClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenWakeUp;
}
