/*
 * Gives the game typed access to the fields of data, the record that LoadFromLogin puts in place.
 * Most setters go through Set, which drops an equal value, writes the field, queues it for the
 * server and then tells the listeners. Set takes the property's name as the key of both the queue
 * and the messages, so a property must be named exactly like its field in the record. Before the
 * record is loaded, a setter still writes and notifies but queues nothing. Big numbers are kept as
 * text and converted here, and collections are handed out as live objects.
 */
namespace Quillmoor;

/// <summary>
/// The fields of the player's record. A setter notifies the listeners and sends the field to the server. After a change inside a collection, call
/// <see cref="SaveField"/>. The game does not change fields without a setter.
/// </summary>
public sealed partial class PlayerDataMgr
{
    /// <summary>
    /// Reads through data each time, because LoadFromLogin replaces the whole object. That method
    /// announces no single fields, so listeners learn of the loaded values from PreferencesReady.
    /// </summary>
    public int stage => data.stage;
    /// <summary>
    /// The setter does not compare sizes: with 120 stored, setting 90 stores 90. A caller that
    /// wants to keep the highest score must check first.
    /// </summary>
    public int maxScore { get => data.maxScore; set => Set(ref data.maxScore, value); }
    public int curScore { get => data.curScore; set => Set(ref data.curScore, value); }
    public int combSpecialCount { get => data.combSpecialCount; set => Set(ref data.combSpecialCount, value); }
    public long diamondTreeTime { get => data.diamondTreeTime; set => Set(ref data.diamondTreeTime, value); }
    public float diamond { get => data.diamond; set => Set(ref data.diamond, value); }
    public float historyDiamond { get => data.historyDiamond; set => Set(ref data.historyDiamond, value); }
    public bool todaySign { get => data.todaySign; set => Set(ref data.todaySign, value); }
    public int lastSign { get => data.lastSign; set => Set(ref data.lastSign, value); }
    public int diamondReceiveCount => data.diamondReceiveCount;
    public int ppReceiveCount => data.ppReceiveCount;
    public int amazonReceiveCount => data.amazonReceiveCount;
    public int diamondGuide => data.diamondGuide;
    public int ppGuide { get => data.ppGuide; set => Set(ref data.ppGuide, value); }
    public int amazonGuide => data.amazonGuide;
    public bool diamondGuideEnd => data.diamondGuideEnd;
    public bool ppGuideEnd { get => data.ppGuideEnd; set => Set(ref data.ppGuideEnd, value); }
    public bool amazonGuideEnd => data.amazonGuideEnd;
    public int watchAdCount { get => data.watchAdCount; set => Set(ref data.watchAdCount, value); }
    /// <summary>
    /// Set compares with the default comparer, for which NaN equals NaN, so even that value is not
    /// queued twice in a row.
    /// </summary>
    public double historyMaxPayPal { get => data.historyMaxPayPal; set => Set(ref data.historyMaxPayPal, value); }
    public double historyMaxAmazon { get => data.historyMaxAmazon; set => Set(ref data.historyMaxAmazon, value); }
    public bool newExchangeRecord { get => data.newExchangeRecord; set => Set(ref data.newExchangeRecord, value); }
    public bool newExchangeStatus { get => data.newExchangeStatus; set => Set(ref data.newExchangeStatus, value); }
    public int openExchange_VellUICount { get => data.openExchange_VellUICount; set => Set(ref data.openExchange_VellUICount, value); }
    public bool isExchangeInit_Vell { get => data.isExchangeInit_Vell; set => Set(ref data.isExchangeInit_Vell, value); }
    public bool vipCardFinish { get => data.vipCardFinish; set => Set(ref data.vipCardFinish, value); }
    public long beginTime_old { get => data.beginTime_old; set => Set(ref data.beginTime_old, value); }
    /// <summary>
    /// Null is a normal value here: Set compares it without failing and queues it like another
    /// change.
    /// </summary>
    public string? account_old { get => data.account_old; set => Set(ref data.account_old, value); }
    public bool isEnd_old { get => data.isEnd_old; set => Set(ref data.isEnd_old, value); }
    public bool isFinishCondition_old { get => data.isFinishCondition_old; set => Set(ref data.isFinishCondition_old, value); }
    public bool isNeedGuidance { get => data.isNeedGuidance; set => Set(ref data.isNeedGuidance, value); }
    public int newUserVer { get => data.newUserVer; set => Set(ref data.newUserVer, value); }
    public bool adState { get => data.adState; set => Set(ref data.adState, value); }
    public bool isRate => data.isRate;
    public bool haveBeenGameStart { get => data.haveBeenGameStart; set => Set(ref data.haveBeenGameStart, value); }
    /// <summary>
    /// The day of the last counted login as yyyyMMdd, taken from the login's time.
    /// PreferencesDataReadyCtrl starts a new day when the text differs from today's, whether it is
    /// earlier or later.
    /// </summary>
    public string date { get => data.date; set => Set(ref data.date, value); }
    public string replacedDate { get => data.replacedDate; set => Set(ref data.replacedDate, value); }
    /// <summary>
    /// The login_days of the last login. A difference in either direction counts as a new login
    /// day.
    /// </summary>
    public int lastLoginDays { get => data.lastLoginDays; set => Set(ref data.lastLoginDays, value); }
    public long offline_timestamp { get => data.offline_timestamp; set => Set(ref data.offline_timestamp, value); }
    public long lastOnline_timestamp { get => data.lastOnline_timestamp; set => Set(ref data.lastOnline_timestamp, value); }
    public int exp => data.exp;
    public int level => data.level;
    public int level_progress => data.level_progress;
    public double max_score => data.max_score;
    /// <summary>
    /// Sum of the rises in Credit. StoreBalances adds to it, and spending does not lower it.
    /// </summary>
    public int acc_credit { get => data.acc_credit; set => Set(ref data.acc_credit, value); }
    /// <summary>
    /// A separate field from _coin: setting one leaves the other as it was.
    /// </summary>
    public double coin { get => data.coin; set => Set(ref data.coin, value); }
    public double acc_coin => data.acc_coin;
    public int interstitial_ActiveDay { get => data.interstitial_ActiveDay; set => Set(ref data.interstitial_ActiveDay, value); }
    public int interstitial_TodayShowCount { get => data.interstitial_TodayShowCount; set => Set(ref data.interstitial_TodayShowCount, value); }
    public int interstitial_TodayClickCount { get => data.interstitial_TodayClickCount; set => Set(ref data.interstitial_TodayClickCount, value); }
    public long interstitial_TimeStamp { get => data.interstitial_TimeStamp; set => Set(ref data.interstitial_TimeStamp, value); }
    /// <summary>
    /// Rises with each PreferencesReady that finds login data. Later logins in the same run send
    /// that message too, so this can exceed the number of launches.
    /// </summary>
    public int gameStartCount { get => data.gameStartCount; set => Set(ref data.gameStartCount, value); }
    public long lastRedeemTitleTime { get => data.lastRedeemTitleTime; set => Set(ref data.lastRedeemTitleTime, value); }
    /// <summary>
    /// Set to 1 by the first login of a new date and raised by one at each further login on that
    /// date.
    /// </summary>
    public int loginGameTodayTimes { get => data.loginGameTodayTimes; set => Set(ref data.loginGameTodayTimes, value); }
    public int rateUsOpenNum => data.rateUsOpenNum;
    public bool raffleGuide_Game { get => data.raffleGuide_Game; set => Set(ref data.raffleGuide_Game, value); }
    public int googlePlayCardID { get => data.googlePlayCardID; set => Set(ref data.googlePlayCardID, value); }
    public float totalGooglePlayCardReward { get => data.totalGooglePlayCardReward; set => Set(ref data.totalGooglePlayCardReward, value); }
    public int todayGooglePlayCardRewardCount { get => data.todayGooglePlayCardRewardCount; set => Set(ref data.todayGooglePlayCardRewardCount, value); }
    public int specCoinRedeemTimes { get => data.specCoinRedeemTimes; set => Set(ref data.specCoinRedeemTimes, value); }

    /// <summary>
    /// Cannot use Set, because the record holds text while the game works with a BigInteger. The
    /// setter repeats the steps of Set: compare, write, queue, announce.
    /// </summary>
    public BigInteger _coin
    {
        get => ToBigInteger(data._coin);
        set
        {
            // Parsed before the text is overwritten, since the listeners get the old number as
            // well. Comparing numbers means that a stored 007 counts as equal to 7 and is not
            // rewritten.
            var old = _coin;
            if (old == value)
                return;
            data._coin = value.ToString(CultureInfo.InvariantCulture);
            // The server gets the text, but listeners get numbers, so they must register for
            // BigInteger and not for string.
            QueueChange(nameof(_coin), data._coin);
            Announce(nameof(_coin), old, value);
        }
    }

    public BigInteger _acc_coin => ToBigInteger(data._acc_coin);

    /// <summary>
    /// Returns the record's own object, so a change inside it passes no setter. SaveField finds the
    /// field by name and throws for an unknown one, so pass nameof of the property. Do not hold the
    /// object across the first login, which replaces the record.
    /// </summary>
    public Dictionary<int, int> exchangeCountDic => data.exchangeCountDic;
    public List<RecordData_Common> exchangeRecord_Common => data.exchangeRecord_Common;
    public Dictionary<int, int> cardAdCount => data.cardAdCount;
    public List<ExchangeRecord_Diamond> record_Diamonds => data.record_Diamonds;
    public Dictionary<int, CardData_Vell> card_VellDic => data.card_VellDic;
    /// <summary>
    /// A single object rather than a collection, but the same rule holds: after changing its
    /// members, call SaveField with its name.
    /// </summary>
    public CardData_old_Ref cardData_old => data.cardData_old;
    public Dictionary<int, int> guidanceOverIds => data.guidanceOverIds;
    public List<string> hacker_pgs => data.hacker_pgs;
    public Dictionary<string, int> moduleControlDict => data.moduleControlDict;
    public Dictionary<string, int> life => data.life;
    public Dictionary<string, int> daily => data.daily;
    /// <summary>
    /// SaveField takes the outer name only, so a change in one inner dictionary queues the whole
    /// field.
    /// </summary>
    public Dictionary<string, Dictionary<string, TaskReward>> claim_achievements => data.claim_achievements;
    public Dictionary<string, Dictionary<string, TaskReward>> claim_dailytasks => data.claim_dailytasks;
    public Dictionary<string, NetTimerData> netTimers => data.netTimers;

    /// <summary>
    /// Text that is null or not a whole number gives 0 instead of an exception. A leading sign and
    /// outer spaces are accepted, but 1,000 and 1e3 both give 0. The invariant culture matches the
    /// one used for writing, so the device's language does not matter.
    /// </summary>
    private static BigInteger ToBigInteger(string text) =>
        BigInteger.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;
}
