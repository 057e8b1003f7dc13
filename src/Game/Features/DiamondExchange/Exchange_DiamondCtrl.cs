namespace Quillmoor;

/// <summary>Exchanges diamonds for a card.</summary>
public sealed class Exchange_DiamondCtrl : BaseCtrl
{
    public static Exchange_DiamondCtrl Instance => ModuleMgr.GetCtrl<Exchange_DiamondCtrl>();

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    public static bool HasEnoughDiamonds(DiamondRedeemVO? offer) => offer != null && Player.diamond >= offer.Diamond;

    public static CardType_Common GetCardType(DiamondRedeemVO? offer) => offer switch
    {
        null => CardType_Common.PayPal,
        { ManualType: > 0 } => (CardType_Common)offer.ManualType,
        _ => (CardType_Common)ExchangeUtil.GetCountryCardType(offer.Manual),
    };

    public void Exchange(ExchangeData_Diamond data)
    {
        var offer = data.vo!;
        Exchange_CommonCtrl.Instance.Exchange(new ExchangeData_Common
        {
            amount = offer.baseValue,
            cardType = GetCardType(offer),
            costType = CardType_Common.GooglePlay,
            item_id = offer.id,
            cost = offer.Diamond,
            isOpenSuccessUI = false,
            isDispatchFinishEvt = false,
            defaultText = AccountRules.GetExample(),
            valueFunc = () => ExchangeUtil.GetLocalMoneyText(offer.baseValue, roundOff: false),
            payFunc = () => Pay(offer),
            exchangeCallback = (isDone, account) =>
            {
                if (isDone)
                {
                    UICtrlDispatcher.Dispatch(UICtrlMsg.DiamondExchanged, offer);
                    UICtrlDispatcher.Dispatch(UICtrlMsg.AddExchangeRecord, new RecordData_Common
                    {
                        cardType = GetCardType(offer),
                        amount = offer.baseValue,
                        email = account,
                        exchangeTime = ExchangeUtil.GetNowSeconds(),
                    });
                    UICtrlDispatcher.Dispatch(UICtrlMsg.ExchangeGift_DiamondOpen, offer);
                }
                data.exchangeCallback?.Invoke(isDone);
            },
        });
    }

    /// <summary>Charges the diamonds. Returns false if there are no longer enough.</summary>
    private static bool Pay(DiamondRedeemVO offer)
    {
        if (!HasEnoughDiamonds(offer))
            return false;
        Player.diamond -= offer.Diamond;
        return true;
    }
}
