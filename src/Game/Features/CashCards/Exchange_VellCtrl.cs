namespace Quillmoor;

/// <summary>Trades cash for a card by the common road of exchanges; the card then begins its way through the stages.</summary>
public sealed class Exchange_VellCtrl : BaseCtrl
{
    public static Exchange_VellCtrl Instance => ModuleMgr.GetCtrl<Exchange_VellCtrl>();

    public void Exchange(ExchangeData_Vell data)
    {
        var row = data.vo!;
        var card = CardUtil_Vell.GetCardData(row)!;
        var type = (CardType_Common)ExchangeUtil.GetCardType(row);
        var value = ExchangeUtil.ToLocalValue(row.CardDenomination, roundOff: false) / ExchangeUtil.GetCardLocalVO().Value;
        Exchange_CommonCtrl.Instance.Exchange(new ExchangeData_Common
        {
            amount = value,
            cardType = type,
            costType = CardType_Common.PayPal,
            item_id = row.id,
            cost = ExchangeUtil.GetNeedValue(row),
            redeem_type = ExchangeUtil.GetRedeemType(row),
            isReal = row.isServer,
            isOpenSuccessUI = false,
            isDispatchFinishEvt = false,
            defaultText = AccountRules.GetExample(),
            valueFunc = () => ExchangeUtil.GetLocalMoneyText(card.CardCount, roundOff: false),
            exchangeCallback = (isDone, account) =>
            {
                card.email = account;
                if (isDone)
                    Start(card, type, value);
                data.exchangeCallback?.Invoke(isDone);
            },
        });
    }

    private static void Start(CardData_Vell card, CardType_Common type, float value)
    {
        // The server takes the value of PayPal cards only.
        if (card.VO!.isServer && type != CardType_Common.PayPal)
            ExchangeUtil.CostSpecCoin(value, CardType_Common.PayPal);
        card.exchangeTime = ExchangeUtil.GetNowSeconds();
        card.exchangeCount++;
        card.NextState();
        UICtrlDispatcher.Dispatch(UICtrlMsg.CardExchanged_Vell, card.VO);
    }
}
