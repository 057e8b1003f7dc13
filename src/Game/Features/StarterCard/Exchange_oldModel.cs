namespace Quillmoor;

/// <summary>
/// The first card of a new player. The player has one day to collect cash for it. At the end of the day, or when the target is reached, the collected
/// cash becomes the value of the card.
/// </summary>
public sealed class Exchange_oldModel : BaseModel
{
    private const string OrderName = nameof(Preferences.cardData_old);

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    public static long TimeLeft => Player.beginTime_old <= 0
        ? ExchangeCommonVOStatic.FrontTime
        : Math.Max(0, Player.beginTime_old + ExchangeCommonVOStatic.FrontTime - ExchangeUtil.GetNowSeconds());

    /// <summary>Opens the current screen of the offer and starts the board. Returns false if the offer is over.</summary>
    public static bool TryOpen()
    {
        GameDispatcher.Dispatch(GameMsg.GoGame);
        if (!CommonUtil.Instance.IsGiftsOn() || Player.isEnd_old)
            return false;
        if (Player.beginTime_old <= 0)
            Player.beginTime_old = ExchangeUtil.GetNowSeconds();
        UICtrlDispatcher.Dispatch(Player.isFinishCondition_old ? UICtrlMsg.ExchangeConfirm_oldOpen : UICtrlMsg.ExchangeCondition_oldOpen);
        return true;
    }

    /// <summary>Redeems the card, which charges its value. If the server refuses, nothing changes.</summary>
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

    /// <summary>Starts the stages of the card.</summary>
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
        // In a session without the server the balance may be old.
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
