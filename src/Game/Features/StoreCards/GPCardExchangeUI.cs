using static Quillmoor.CS611_googleplayCard;

namespace Quillmoor;

/// <summary>The value of all store cards that the player has collected.</summary>
public sealed class GPCardExchangeUI : BaseUI<com_gpCardExchange>
{
    protected override UIButton BackButton => Panel.Total.Close;

    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnCreate() => Panel.Exchange.OnClick(static () => CommonUtil.Instance.ShowTips(LangueText.GetText(AppCommonVOStatic.gpCardTips)));

    protected override void OnOpen() => RefreshTotal();

    protected override void AddListeners() => ModelDispatcher.AddListener(ModelMsg.GPCardRewardEnded, RefreshTotal);

    private void RefreshTotal() => Panel.Total.Total.SetText(CommonUtil.Instance.GetGPCardText());
}

public sealed class GPCardExchangeUICtrl() : ScreenCtrl<GPCardExchangeUI>(UICtrlMsg.GPCardExchangeOpen, UICtrlMsg.GPCardExchangeClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenGPCard;

    public override void OpenUI()
    {
        if (CommonUtil.Instance.CanOpenGifts())
            base.OpenUI();
    }
}
