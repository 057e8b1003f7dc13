namespace Quillmoor;

/// <summary>The player's record of a card, and the random values of its stages.</summary>
public static class CardUtil_Vell
{
    private const int Day = 86400;

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    private static bool IsDebug => AppConst.Instance.BuildType == AppBuildType.Debug;

    public static CardData_Vell? GetCardData(ActivityCardVO? card) => card == null ? null : Player.card_VellDic.GetValueOrDefault(card.id);

    /// <summary>Returns true if the card can be bought now. A card in progress cannot. The golden card can be bought only once.</summary>
    public static bool CanExchange(ActivityCardVO? card)
    {
        if (!CommonUtil.Instance.IsGiftsOn() || card == null || GetCardData(card) is not { } data || !ExchangeUtil.IsValueEnough(card))
            return false;
        return ExchangeUtil.IsPayPalGold(card) ? data.exchangeCount <= 0 && ExchangeUtil.IsCardUnlocked(card) : !data.IsExchangeState();
    }

    public static Texture? GetCardIcon(CardType_Common type) => ExchangeUtil.LoadArt("Vell/Icon/icon_" + type);

    /// <summary>Returns an image of the name that is written on a card.</summary>
    public static Texture? GetCardText(CardType_Common type) => ExchangeUtil.LoadArt("Vell/Text/text_" + type);

    public static int GetMaxQueuePeople(CardStatusVO? stage) => stage?.quePeople.LastOrDefault() ?? 0;

    public static int RandomAdPeople(CardStatusVO? stage) => MathUtil.RandomIntInclusive(stage?.adPeople);

    public static int RandomQueueStep(CardStatusVO? stage) => MathUtil.RandomIntInclusive(stage?.randomQue);

    public static int RandomQueuePeople(CardStatusVO? stage) => IsDebug ? RandomUtil.Range(10, 21) : MathUtil.RandomIntInclusive(stage?.quePeople);

    /// <summary>Returns the waiting time of a stage in seconds. A range gives a random number of whole days.</summary>
    public static int RandomWaitTime(CardStatusVO? stage)
    {
        if (IsDebug)
            return 60;
        return stage?.waitTimes is { Length: 1 } only ? only[0] : MathUtil.RandomIntInclusive(stage?.waitTimes) / Day * Day;
    }
}
