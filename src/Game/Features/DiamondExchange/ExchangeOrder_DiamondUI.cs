using static Quillmoor.NM_diamondExchange;

namespace Quillmoor;

/// <summary>The list of cards bought for diamonds, newest first.</summary>
public sealed class ExchangeOrder_DiamondUI : BaseUI<com_order>
{
    private const string RecordKey = PlayerDataMgr.KeyPrefix + nameof(Preferences.record_Diamonds);

    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnOpen() => ShowOrders();

    protected override void AddListeners() => DataDispatcher.AddListener(RecordKey, ShowOrders);

    private void ShowOrders()
    {
        var orders = PlayerDataMgr.Instance.record_Diamonds;
        Panel.RowsPage.SelectedIndex = orders.Count > 0 ? 0 : 1;
        Panel.Orders.ShowRows<DiamondOrderItem>(orders.AsEnumerable().Reverse());
    }

    private sealed class DiamondOrderItem : BaseItem<com_strip, ExchangeRecord_Diamond>
    {
        public override void Refresh()
        {
            View!.Date.SetText(TimeMgr.TimestampToDateTime(Data.exchangeTime).ToString("yyyy.MM.dd", CultureInfo.InvariantCulture));
            View.Icon.Texture = ExchangeUtil.GetCountryIcon(Data.cardType);
            var country = ExchangeUtil.GetCardLocalVO();
            View.Card.SetText((int)Data.cardType == country.CardType2 ? country.Card2Name : country.CardName);
            var (status, color) = ExchangeRecord_CommonModel.GetState(ExchangeRecord_CommonModel.GetStatus(Data.exchangeTime));
            View.Status.SetText(LangueText.GetText(status));
            View.Status.Color = color;
            View.Value.SetText(ExchangeUtil.GetLocalMoneyText(Data.value, roundOff: false));
        }
    }
}

public sealed class ExchangeOrder_DiamondUICtrl() : GuidedScreenCtrl<ExchangeOrder_DiamondUI>(UICtrlMsg.ExchangeOrder_DiamondOpen, UICtrlMsg.ExchangeOrder_DiamondClose)
{
    protected override bool IsGuidanceOn => Guidance.IsGuidanceShown;
}
