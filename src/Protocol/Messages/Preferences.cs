/*
 * Keeps the player's progress, balances, exchanges, guidance and daily counters in one object. The
 * initial values are what a new object holds before anything is loaded. Members are uploaded by
 * name, so renaming one cuts it off from records that use the old name. The collections start
 * empty, not null, so they can be filled at once, but reading a missing dictionary key through the
 * indexer throws.
 */
namespace Quillmoor.Protocol;

/// <summary>The player's record. The server sends all of it at the login. The game uploads changed members by name.</summary>
public sealed class Preferences : SalvagedRecord
{
    public int stage = 1;
    public int maxScore;
    public int curScore;
    public int combSpecialCount;
    public long diamondTreeTime;
    /// <summary>
    /// A float holds every whole number only up to 16,777,216; adding 1 to that value leaves it
    /// unchanged. historyDiamond has the same limit.
    /// </summary>
    public float diamond;
    public float historyDiamond;
    public bool todaySign;
    public int lastSign;
    public int diamondReceiveCount;
    public int ppReceiveCount;
    public int amazonReceiveCount;
    /// <summary>
    /// Starts at -1, so a stored 0 can be told from a value that was never set. The same holds for
    /// ppGuide and amazonGuide.
    /// </summary>
    public int diamondGuide = -1;
    public int ppGuide = -1;
    public int amazonGuide = -1;
    public bool diamondGuideEnd;
    public bool ppGuideEnd;
    public bool amazonGuideEnd;
    public Dictionary<int, int> exchangeCountDic = [];
    /// <summary>
    /// An entry's own IsCanShow and IsEnd tell whether it is complete enough to show and whether it
    /// has ended.
    /// </summary>
    public List<RecordData_Common> exchangeRecord_Common = [];
    public Dictionary<int, int> cardAdCount = [];
    public int watchAdCount;
    public double historyMaxPayPal;
    public double historyMaxAmazon;
    public bool newExchangeRecord;
    public bool newExchangeStatus;
    public List<ExchangeRecord_Diamond> record_Diamonds = [];
    public int openExchange_VellUICount;
    public bool isExchangeInit_Vell;
    public bool vipCardFinish;
    public Dictionary<int, CardData_Vell> card_VellDic = [];
    public long beginTime_old;
    public string? account_old;
    /// <summary>
    /// Exists from the start, so a test for null does not tell whether an exchange has begun; its
    /// status of 0 does.
    /// </summary>
    public CardData_old_Ref cardData_old = new();
    public bool isEnd_old;
    public bool isFinishCondition_old;
    public Dictionary<int, int> guidanceOverIds = [];
    public bool isNeedGuidance;
    public int newUserVer;
    public bool adState;
    public bool isRate;
    public long data_ver;
    public bool haveBeenGameStart;
    public string date = "";

    /// <summary>The last date before the system clock went far back. It is not a new day when the clock returns.</summary>
    public string replacedDate = "";
    public int lastLoginDays;
    public long offline_timestamp;
    public long lastOnline_timestamp;
    public List<string> hacker_pgs = [];
    public int exp;
    public int level = 1;
    public int level_progress;
    public double max_score;
    public int acc_credit;
    /// <summary>
    /// Independent of _coin, which starts as the text "0": setting one does not change the other.
    /// </summary>
    public double coin = 500;
    public double acc_coin;
    public string _coin = "0";
    public string _acc_coin = "0";
    public Dictionary<string, int> moduleControlDict = [];
    public Dictionary<string, int> life = [];
    public Dictionary<string, int> daily = [];
    /// <summary>
    /// Has two levels of keys, so the inner dictionary must exist before a TaskReward can be stored
    /// in it. claim_dailytasks has the same form.
    /// </summary>
    public Dictionary<string, Dictionary<string, TaskReward>> claim_achievements = [];
    public Dictionary<string, Dictionary<string, TaskReward>> claim_dailytasks = [];
    public Dictionary<string, NetTimerData> netTimers = [];
    public int interstitial_ActiveDay;
    public int interstitial_TodayShowCount;
    public int interstitial_TodayClickCount;

    [MayBeInFuture]
    public long interstitial_TimeStamp;
    public int gameStartCount;
    public long lastRedeemTitleTime;
    public int loginGameTodayTimes;
    public int rateUsOpenNum;
    public bool raffleGuide_Game;
    public int googlePlayCardID;
    public float totalGooglePlayCardReward;
    public int todayGooglePlayCardRewardCount;
    public int specCoinRedeemTimes;
}
