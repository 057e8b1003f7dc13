using static Quillmoor.CS602_rateUs;

namespace Quillmoor;

/// <summary>Lets a less happy player write to the makers.</summary>
public sealed class FeedBackUI : BaseUI<com_feedBack>
{
    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnCreate()
    {
        Panel.Close.OnClick(RequestClose);
        Panel.Feedback.OnClick(static () => Channel.Current.Feedback(""));
    }
}

public sealed class FeedBackUICtrl() : ScreenCtrl<FeedBackUI>(UICtrlMsg.FeedBackOpen, UICtrlMsg.FeedBackClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenFeedBack;
}
