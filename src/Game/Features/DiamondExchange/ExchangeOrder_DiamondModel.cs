namespace Quillmoor;

/// <summary>Records the cards bought for diamonds.</summary>
public sealed class ExchangeOrder_DiamondModel : BaseModel
{
    protected override void AddListeners() => UICtrlDispatcher.AddListener(UICtrlMsg.DiamondExchanged, AddRecord);

    private static void AddRecord(DiamondRedeemVO? offer)
    {
        if (offer == null)
            return;
        PlayerDataMgr.Instance.record_Diamonds.Add(new ExchangeRecord_Diamond
        {
            cardType = Exchange_DiamondCtrl.GetCardType(offer),
            value = offer.baseValue,
            exchangeTime = TimeMgr.Instance.GetServerTimestamp(),
        });
        PlayerDataMgr.Instance.SaveField(nameof(Preferences.record_Diamonds));
    }
}
