namespace Quillmoor;

/// <summary>The player's records of all cash cards. The simulated queues grow with time, and videos shorten them.</summary>
public sealed class Exchange_VellModel : BaseModel
{
    private const string VideoKey = PlayerDataMgr.KeyPrefix + nameof(Preferences.watchAdCount);

    /// <summary>Seconds since the queue of each card last grew.</summary>
    private readonly Dictionary<int, int> queueSeconds = [];

    public static IReadOnlyList<ActivityCardVO> Cards => ActivityCardVOModel.Instance.GetVOList();

    /// <summary>The golden card, or null.</summary>
    public static ActivityCardVO? VipCard => Cards.FirstOrDefault(ExchangeUtil.IsPayPalGold);

    public static bool IsVipCardDone => CardUtil_Vell.GetCardData(VipCard) is not { } card || (card.exchangeCount > 0 && !card.IsExchangeState());

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneInit, SyncCards);
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, CatchUpQueues);
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, StartEnding);
        DataDispatcher.AddListener(VideoKey, OnVideoWatched);
    }

    /// <summary>Adds missing records and removes those whose row no longer exists.</summary>
    private static void SyncCards()
    {
        var records = Player.card_VellDic;
        if (records.Values.Any(static card => card.IsExchangeState()))
            Player.ppGuideEnd = true;
        var before = records.Count;
        if (!Player.isExchangeInit_Vell)
            records.Clear();
        Player.isExchangeInit_Vell = true;
        var lost = records.Keys.Except(Cards.Select(static row => row.id)).ToArray();
        foreach (var id in lost)
            records.Remove(id);
        var missing = Cards.Where(row => !records.ContainsKey(row.id)).ToArray();
        foreach (var row in missing)
        {
            records[row.id] = new CardData_Vell { id = row.id };
            records[row.id].Init();
        }
        if (lost.Length + missing.Length > 0 || records.Count != before)
            SaveCards();
    }

    private static bool CanGrow(CardData_Vell card) =>
        card.StatusVO is { randomTime: > 0 } stage && card.GetPeople() < CardUtil_Vell.GetMaxQueuePeople(stage);

    /// <summary>Lets the queues grow by the time in which the game was closed.</summary>
    private void CatchUpQueues()
    {
        if (Player.lastOnline_timestamp <= 0)
            return;
        var away = Math.Max(0, TimeMgr.Instance.GetServerTimestamp() - Player.lastOnline_timestamp);
        var growing = Player.card_VellDic.Values.Where(CanGrow).ToArray();
        foreach (var card in growing)
            card.people += CardUtil_Vell.RandomQueueStep(card.StatusVO) * (int)(away / card.StatusVO!.randomTime);
        if (growing.Length > 0)
            SaveCards();
        TimerUtil.GetTimer().AddLoopTimer(1, _ => GrowQueues());
    }

    private void GrowQueues()
    {
        var hasGrown = false;
        foreach (var card in Player.card_VellDic.Values.Where(CanGrow))
        {
            var seconds = queueSeconds.GetValueOrDefault(card.id) + 1;
            if (seconds >= card.StatusVO!.randomTime)
            {
                seconds = 0;
                card.people += CardUtil_Vell.RandomQueueStep(card.StatusVO);
                hasGrown = true;
            }
            queueSeconds[card.id] = seconds;
        }
        if (hasGrown)
            SaveCards();
    }

    private static void StartEnding()
    {
        EndCards();
        TimerUtil.GetTimer().AddLoopTimer(1, static _ => EndCards());
    }

    /// <summary>Resets each card whose record has ended, so that it can be bought again.</summary>
    private static void EndCards()
    {
        var ended = Player.card_VellDic.Values.Append<CardData>(Player.cardData_old)
            .Where(static card => card.IsExchangeState() && ExchangeRecord_CommonModel.GetStatus(card.exchangeTime) == RecordStatus_Common.Successfully).ToArray();
        foreach (var card in ended)
            card.ResetData();
        if (ended.Length > 0)
            UICtrlDispatcher.Dispatch(UICtrlMsg.CardBadgeChanged_Vell);
    }

    private static void OnVideoWatched()
    {
        if (!CommonUtil.Instance.IsGiftsOn())
            return;
        var waiting = Player.card_VellDic.Values.Where(static card => card.IsExchangeState()).ToArray();
        foreach (var card in waiting)
            card.SpeedPeople();
        var faster = waiting.Append<CardData>(Player.cardData_old).Where(static card => card.IsExchangeState() && card.SpeedUp()).ToArray();
        if (faster.Length > 0)
            CommonUtil.Instance.ShowTips(string.Format(
                CultureInfo.InvariantCulture, LangueText.GetText(LangueVOSKey.exchange_sdk8, "{0} minutes less to wait"), faster[0].StatusVO!.adSpeed / 60));
        else if (waiting.Length > 0)
            CommonUtil.Instance.ShowTips(LangueText.GetText(LangueVOSKey.exchange_sdk7, "Congratulations! Video +1"));
        if (waiting.Length > 0)
            SaveCards();
        if (faster.Contains(Player.cardData_old))
            Player.SaveField(nameof(Player.cardData_old));
    }

    private static void SaveCards() => Player.SaveField(nameof(Player.card_VellDic));
}
