using static Quillmoor.NM_diamondExchange;

namespace Quillmoor;

/// <summary>The cards on offer for diamonds.</summary>
public sealed class Exchange_DiamondUI : BaseUI<com_diamondExchange>
{
    private const string DiamondKey = PlayerDataMgr.KeyPrefix + nameof(Preferences.diamond);

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.Top;
        info.DisableSceneRaycast = true;
        info.Sound = UIInfo.PopupSound;
    }

    protected override void OnCreate() => Panel.Orders.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.ExchangeOrder_DiamondOpen));

    protected override void OnOpen() => Refresh();

    protected override void AddListeners() => DataDispatcher.AddListener(DiamondKey, Refresh);

    private void Refresh()
    {
        Panel.Balance.Diamonds.SetText(PlayerDataMgr.Instance.diamond.ToString("F2", CultureInfo.InvariantCulture));
        Panel.Offers.ShowRows<DiamondRedeemItem>(DiamondRedeemVOModel.Instance.GetVOList());
    }

    private sealed class DiamondRedeemItem : BaseItem<com_card, DiamondRedeemVO>
    {
        protected override void OnCreate() => View!.Redeem.OnClick(Redeem);

        public override void Refresh()
        {
            ExchangeUtil.ShowCardFace(View!.Icon, View.Card, Exchange_DiamondCtrl.GetCardType(Data));
            View.Value.SetText(ExchangeUtil.GetLocalMoneyText(Data.baseValue, roundOff: false));
            View.Price.SetText(Data.Diamond);
            View.Redeem.Enabled = Exchange_DiamondCtrl.HasEnoughDiamonds(Data);
        }

        private void Redeem() => Exchange_DiamondCtrl.Instance.Exchange(new ExchangeData_Diamond { vo = Data });
    }
}

public sealed class Exchange_DiamondUICtrl() : GuidedScreenCtrl<Exchange_DiamondUI>(UICtrlMsg.Exchange_DiamondOpen, UICtrlMsg.Exchange_DiamondClose)
{
    protected override bool IsGuidanceOn => Guidance.IsGuidanceShown;
}
