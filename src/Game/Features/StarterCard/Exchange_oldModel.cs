namespace Quillmoor;

/// <summary>
/// The first card of a new player. From the moment it is shown there is a day to collect for it; then, or once the target is reached, the
/// cash collected so far becomes the card's value.
/// </summary>
public sealed class Exchange_oldModel : BaseModel
{
    private const string OrderName = nameof(Preferences.cardData_old);

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    public static long TimeLeft => Player.beginTime_old <= 0
        ? ExchangeCommonVOStatic.FrontTime
        : Math.Max(0, Player.beginTime_old + ExchangeCommonVOStatic.FrontTime - ExchangeUtil.GetNowSeconds());

    /// <summary>Opens the screen that the offer is at, if it still runs. Also lets the board begin.</summary>
    public static bool TryOpen()
    {
        GameDispatcher.Dispatch(GameMsg.GoGame);
        if (!Player.IsGiftsOn || Player.isEnd_old)
            return false;
        if (Player.beginTime_old <= 0)
            Player.beginTime_old = ExchangeUtil.GetNowSeconds();
        UICtrlDispatcher.Dispatch(Player.isFinishCondition_old ? UICtrlMsg.ExchangeConfirm_oldOpen : UICtrlMsg.ExchangeCondition_oldOpen);
        return true;
    }

    /// <summary>Takes the card's value out of the balance. Nothing changes unless the server agrees.</summary>
    public void TakeOut(Action<bool> ended)
    {
        var cost = Player.cardData_old.cardValue;
        if (!ExchangeUtil.HasCash(cost))
        {
            CommonUtil.Instance.ShowTips(LangueText.GetText(LangueVOSKey.not_enough));
            ended(false);
            return;
        }
        Payments.Instance.Order(RewardUtil.CreateCashRequest(-cost), refusal => ended(refusal == null), OrderKind.StarterCard, OrderName);
    }

    /// <summary>Sends the card on its way through the stages.</summary>
    private static void StartExchange()
    {
        Player.isEnd_old = true;
        var card = Player.cardData_old;
        card.Init();
        card.exchangeTime = ExchangeUtil.GetNowSeconds();
        card.email = Player.account_old;
        card.NextState();
        UICtrlDispatcher.Dispatch(UICtrlMsg.AddExchangeRecord, new RecordData_Common
        {
            cardType = (CardType_Common)ExchangeUtil.GetCountryCardType(1),
            amount = card.cardValue,
            email = card.email,
            exchangeTime = card.exchangeTime,
        });
    }

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneInit, StartChecking);
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneAfterStart, ShowOffer);
        ModelDispatcher.AddListener(ModelMsg.SpecCoinChanged, CheckCondition);
        Payments.Instance.OnPaid(OrderKind.StarterCard, StartExchange);
    }

    private static void ShowOffer()
    {
        if (!Model<GuidanceModel>().IsGuiding)
            TryOpen();
    }

    private static void StartChecking()
    {
        if (!ExchangeCommonVOStatic.IsOpenFront)
            Player.isEnd_old = Player.isFinishCondition_old = true;
        CheckCondition();
        TimerUtil.GetTimer().AddLoopTimer(1, static _ => CheckCondition());
    }

    private static void CheckCondition()
    {
        // Without the server the balance may be an old one.
        if (Player.beginTime_old <= 0 || Player.isFinishCondition_old || Player.isEnd_old || WeakNetworkCtrl.Instance.IsInWeakMode)
            return;
        if (ExchangeUtil.HasCash(ExchangeCommonVOStatic.FrontValue) || TimeLeft <= 0)
            FinishCondition();
    }

    private static void FinishCondition()
    {
        Player.isFinishCondition_old = true;
        Player.cardData_old.cardValue = Math.Min(Player.Cash, ExchangeCommonVOStatic.FrontValue);
        Player.SaveField(nameof(Player.cardData_old));
        if (Player.cardData_old.cardValue <= 0)
            Player.isEnd_old = true;
        UICtrlDispatcher.Dispatch(UICtrlMsg.StarterConditionFinished);
    }
}
