namespace Quillmoor;

/// <summary>Trades cash for a card by the common road of exchanges; the card then begins its way through the stages.</summary>
public sealed class Exchange_VellCtrl : BaseCtrl
{
    public static Exchange_VellCtrl Instance => ModuleMgr.GetCtrl<Exchange_VellCtrl>();

    public void Exchange(ExchangeData_Vell data)
    {
        var row = data.vo!;
        var card = CardUtil_Vell.GetCardData(row)!;
        var value = ExchangeUtil.GetNeedValue(row);
        Exchange_CommonCtrl.Instance.Exchange(new ExchangeData_Common
        {
            name = $"{nameof(Preferences.card_VellDic)}_{row.id}_{card.exchangeCount}",
            amount = value,
            cardType = (CardType_Common)ExchangeUtil.GetCardType(row),
            costType = CardType_Common.PayPal,
            item_id = row.id,
            cost = value,
            redeem_type = ExchangeUtil.GetRedeemType(row),
            isReal = row.isServer,
            isOpenSuccessUI = false,
            isDispatchFinishEvt = false,
            defaultText = AccountRules.GetExample(),
            valueFunc = () => ExchangeUtil.GetLocalMoneyText(value, roundOff: false),
            exchangeCallback = (isDone, account) =>
            {
                card.email = account;
                if (isDone)
                    Start(card);
                data.exchangeCallback?.Invoke(isDone);
            },
        });
    }

    protected override void AddListeners() => CtrlDispatcher.AddListener(CtrlMsg.OrderResumed, Resume);

    private static void Resume(ExchangeData_Common order)
    {
        if (!order.name.StartsWith(nameof(Preferences.card_VellDic), StringComparison.Ordinal) || !PlayerDataMgr.Instance.card_VellDic.TryGetValue(order.item_id, out var card))
            return;
        card.email = order.email;
        Start(card);
    }

    private static void Start(CardData_Vell card)
    {
        // The server takes the value of PayPal cards only.
        if (card.VO is { isServer: true } row && ExchangeUtil.GetCardType(row) != (int)CardType_Common.PayPal)
            Payments.Instance.Pay(Payments.Instance.Add(Payment.Of(ExchangeUtil.CreateCost(ExchangeUtil.GetNeedValue(row), CardType_Common.PayPal))));
        card.exchangeTime = ExchangeUtil.GetNowSeconds();
        card.exchangeCount++;
        card.NextState();
        UICtrlDispatcher.Dispatch(UICtrlMsg.CardExchanged_Vell, card.VO!);
    }
}
