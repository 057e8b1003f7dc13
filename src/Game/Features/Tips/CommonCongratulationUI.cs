using static Quillmoor.CS605_congratulation;

namespace Quillmoor;

/// <summary>Shows a reward. The caller pays it and closes the popup in <c>OnCollect</c>.</summary>
public sealed class CommonCongratulationUI : BaseUI<com_congratulation>
{
    private CongratulationData? reward;

    protected override UIButton BackButton => Panel.Collect;

    protected override void OnConfig(UIInfo info) => info.SetPopup(animated: false, sound: GameAudioConst.PrizePopup);

    protected override void OnCreate()
    {
        Panel.Collect.OnClick(Collect);
        Panel.Collect.Touchable = false;
        Panel.ShowMove.SetHook("end", () => Panel.Collect.Touchable = true);
    }

    protected override void OnOpen()
    {
        reward = Ctrl<CommonCongratulationUICtrl>().Param;
        Panel.Icon.Url = CommonIconMgr.GetCommonIconUrl(reward.Icon);
        Panel.Amount.SetText(string.Format(CultureInfo.InvariantCulture, reward.Format, reward.Amount));
        Panel.ShowMove.Play();
    }

    private void Collect()
    {
        var taken = reward;
        reward = null;
        taken?.OnCollect?.Invoke();
    }
}

public sealed class CommonCongratulationUICtrl() : ScreenCtrl<CommonCongratulationUI, CongratulationData>(UICtrlMsg.CommonCongratulationOpen, UICtrlMsg.CommonCongratulationClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenCommonCongratulation;
}
