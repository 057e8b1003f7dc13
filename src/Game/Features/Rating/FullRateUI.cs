using static Quillmoor.CS602_rateUs;

namespace Quillmoor;

/// <summary>Asks for a rating in the store, after the best rating.</summary>
public sealed class FullRateUI : BaseUI<com_fullRate>
{
    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnCreate() => Panel.Rate.OnClick(static () => Channel.Current.OpenOwnStorePage());
}

public sealed class FullRateUICtrl() : ScreenCtrl<FullRateUI>(UICtrlMsg.FullRateOpen, UICtrlMsg.FullRateClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRateUs;
}
