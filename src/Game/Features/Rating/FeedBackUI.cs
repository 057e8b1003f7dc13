using static Quillmoor.CS602_rateUs;

namespace Quillmoor;

/// <summary>Lets the player send feedback, after any other rating.</summary>
public sealed class FeedBackUI : BaseUI<com_feedBack>
{
    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnCreate() => Panel.Feedback.OnClick(static () => Channel.Current.Feedback(""));
}

public sealed class FeedBackUICtrl() : ScreenCtrl<FeedBackUI>(UICtrlMsg.FeedBackOpen, UICtrlMsg.FeedBackClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenFeedBack;
}
