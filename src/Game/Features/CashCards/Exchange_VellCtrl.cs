namespace Quillmoor;

/// <summary>Exchanges cash for a card and then starts the stages of the card.</summary>
public sealed class Exchange_VellCtrl : BaseCtrl
{
    /// <summary>The price that is returned if no card is on offer.</summary>
    private const double NoCard = 2147483648;

    public static Exchange_VellCtrl Instance => ModuleMgr.GetCtrl<Exchange_VellCtrl>();

    public void Exchange(ExchangeData_Vell data)
    {
        var row = data.vo!;
        var card = CardUtil_Vell.GetCardData(row)!;
        var value = ExchangeUtil.GetNeedValue(row);
        Exchange_CommonCtrl.Instance.Exchange(new ExchangeData_Common
        {
            name = $"{nameof(Preferences.card_VellDic)}_{row.id}_{card.exchangeCount}",
            kind = OrderKind.CashCard,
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
            exchangeCallback = (isDone, _) => data.exchangeCallback?.Invoke(isDone),
        });
    }

    /// <summary>Returns the price of the cheapest card on offer, without the golden card.</summary>
    public static double GetCheapestIdleCost() =>
        Exchange_VellModel.Cards.Where(static row => !ExchangeUtil.IsPayPalGold(row) && CardUtil_Vell.GetCardData(row) is { } card && !card.IsExchangeState())
            .Select(ExchangeUtil.GetNeedValue).Prepend(NoCard).Min();

    public static int GetWaitingCount() => PlayerDataMgr.Instance.card_VellDic.Values.Count(static card => card.status > 0);

    protected override void AddListeners() => Payments.Instance.OnPaid(OrderKind.CashCard, Start);

    private static void Start(ExchangeOrder order)
    {
        if (!PlayerDataMgr.Instance.card_VellDic.TryGetValue(order.item_id, out var card))
            return;
        (card.email, card.price) = (order.email, order.cost);
        // The server has charged PayPal cards only. Change this together with RedeemRequests.IsPaidHere.
        if (card.VO is { isServer: true } row && ExchangeUtil.GetCardType(row) != (int)CardType_Common.PayPal)
            Payments.Instance.Pay(Payments.Instance.Add(Payment.Of(ExchangeUtil.CreateCost(order.cost, CardType_Common.PayPal))));
        card.exchangeTime = ExchangeUtil.GetNowSeconds();
        card.exchangeCount++;
        card.NextState();
        UICtrlDispatcher.Dispatch(UICtrlMsg.AddExchangeRecord, new RecordData_Common
        {
            cardType = (CardType_Common)ExchangeUtil.GetCardType(card.VO),
            amount = order.cost,
            email = card.email,
            exchangeTime = card.exchangeTime,
        });
        UICtrlDispatcher.Dispatch(UICtrlMsg.CardExchanged_Vell, card.VO!);
    }
}
