namespace Quillmoor;

/// <summary>Settings of the board, the tools and the gold blocks.</summary>
public abstract class QMAppCommonVOStatic : VOStatic<QMAppCommonVOModel, QMAppCommonVO>
{
    public static int PropConsumeCredit => Get(10000);
    public static float GoldBlockPercent => Get(0.4f);
    public static int GoldBlockReward => Get(5);
    public static float[] EachFlyPayPleReward => Get<float[]>([0.1f, 0.3f]);
    public static int EachFlyOpenPayple => Get(1);

    /// <summary>Numbers of blocks in one move from which the player is praised, in four steps.</summary>
    public static int combo5 => Get(10);
    public static int combo10 => Get(14);
    public static int combo15 => Get(17);
    public static int combo20 => Get(20);

    public static int gpCardGetByValue => Get(10);
    public static int setCurLevel => Get(3);

    /// <summary>Countries in which the game does not ask for a rating.</summary>
    public static string[] rateByCountrys => Get(CommonVOStatic.NoRating);

    // Unused: these settings have no effect.
    public static int[] PropUseDailyLimit => Get<int[]>([999, 999, 999, 999]);
    public static int GoldBlockLimit => Get(100000);
}

public abstract class CommonVOStatic : VOStatic<CommonVOModel, CommonVO>
{
    internal static readonly string[] NoRating = ["RU", "CA", "ID", "BR", "DE", "JP", "SA", "TH", "US", "GB", "PH", "VN", "AE", "KR", "MY"];

    // Unused: these settings have no effect.
    public static int DropArticleProfit => Get(0);
    public static int MergeArticleProfit => Get(1);
    public static float RewardsForClickTheTreeOnce => Get(1f);
    public static float ProgressBarMax => Get(200f);
    public static string[] rateByCountrys => Get(NoRating);
}

public abstract class AppCommonVOStatic : VOStatic<AppCommonVOModel, AppCommonVO>
{
    private const string Invitation =
        "The Best Mobile Game. Free Cash Rewards, just on {0}! Then Download and Input My Referral Code: {1} to Win Cash!";

    public static int InviteReward => Get(800);
    public static string ShareContentWhiteList => Get(Invitation);
    public static string ShareContentBlackList => Get(Invitation);
    public static string ShareContentPayPalTrial => Get(
        "Come help me get a $1 PayPal card. Free Cash Rewards, just on {0}! Then Download and Input My Referral Code: {1} to Win Cash!");
    public static int gpCardRewardDailyMaxCount => Get(20);
    public static string gpCardTips => Get("Insufficient amount of exchange!");
    public static string PrivacyPolicyLink => Get("");
    public static string ServiceAgreement => Get("");

    // Unused: these settings have no effect.
    public static string gpCardExchangeTip => Get("Play free games go get $$,\nWin $100 Goolgle Gift card!");
}

public abstract class CommonActivityVOStatic : VOStatic<CommonActivityVOModel, CommonActivityVO>
{
    public static bool isOpenGuidance => Get(true);
    public static int MinGuidanceVer => Get(0);

    // Unused: these settings have no effect.
    public static int ActivityIAPid => Get(1002);
    public static int stockQuota => Get(100);
    public static int[] stockTime => Get<int[]>([864, 900]);
    public static int[] stockValue => Get<int[]>([1, 3]);
    public static float[] ScrtachPPMagn => Get<float[]>([0.5f, 1.3f]);
    public static string Timestamp => Get("1616154654");
    public static bool FreeOpen => Get(false);
    public static float noviceValue => Get(10f);
}

public abstract class CommonFuncVOStatic : VOStatic<CommonFuncVOModel, CommonFuncVO>
{
    public static float[] verifyCommon => Get<float[]>([0, 99999]);

    // Unused: these settings have no effect.
    public static float turntablePPCost => Get(8.99f);
    public static int ps5RewardValue => Get(50);
    public static int ip12RewardValue => Get(50);
    public static float bigValue => Get(100f);
    public static int[] turnMinPaypalValue => Get<int[]>([20, 50]);
    public static int[] turnMaxPaypalValue => Get<int[]>([80, 150]);
    public static int turnCostType => Get(3);
    public static int powerRecordTime => Get(3600);
    public static int powerMaxValue => Get(5);
    public static int powerAdValue => Get(3);
    public static int turnPowerConst => Get(1);
    public static int powerRecordValue => Get(5);
}

public abstract class ExchangeCommonVOStatic : VOStatic<ExchangeCommonVOModel, ExchangeCommonVO>
{
    public static float InviteRewardPPCash => Get(2f);
    public static int DiamondsTreeValue => Get(600);
    public static int DiamondsTreeTime => Get(1200);
    public static float DiamondsTreeRate => Get(1f);
    public static float[] CommonVerify => Get<float[]>([0, 100000000]);
    public static int FrontTime => Get(86400);
    public static int FrontValue => Get(1000);
    public static int[] FrontState => Get<int[]>([1, 2, 3]);
    public static bool IsOpenFront => Get(true);
    public static float[] FlipCardValue => Get<float[]>([0.8f, 0, 0.2f]);
    public static float[] FlipCardSchedule => Get<float[]>([0.8f, 0, 0.2f]);

    // Unused: these settings have no effect.
    public static float[] PpAmazonProbability => Get<float[]>([0.7f, 0.3f]);
    public static int ForceSubscriptionOpenDay => Get(0);
    public static float OpenSubscriptionPpValue => Get(200f);
    public static int FirstFreeTime => Get(86400);
    public static int WeeklyFreeTime => Get(5);
    public static int BindEmall => Get(5);
    public static int BindPaypal => Get(5);
    public static int iapExchangeId => Get(1001);
    public static bool fastIsOpen => Get(true);
    public static int fastOpenTime => Get(0);
    public static bool fastIsBuy => Get(true);
    public static int ppOpenTime => Get(86400);
    public static int processAdCount => Get(100);
    public static int[] processTime => Get<int[]>([86400, 86400]);
    public static int[] pendingTime => Get<int[]>([25920000, 25920000]);
    public static int pendingPeople => Get(300);
    public static float TargetAmount => Get(1000f);
    public static int[] LuckyUs => Get<int[]>([1, 10000]);
    public static bool IsJudgment => Get(false);
    public static bool IsOpenDay => Get(false);
    public static int cardInvalid => Get(7);
    public static bool IsSuccess => Get(false);
    public static int AmazonOpenTime => Get(86400);
    public static int AmazonprocessAdCount => Get(0);
    public static int[] AmazonprocessTime => Get<int[]>([0, 0]);
    public static int[] AmazonpendingTime => Get<int[]>([864000, 864000]);
    public static int AmazonpendingPeople => Get(0);
    public static float AmazonTargetAmount => Get(1000f);
    public static int[] AmazonLuckyUs => Get<int[]>([1, 1]);
    public static bool AmazonIsJudgment => Get(true);
    public static bool AmazonIsOpenDay => Get(true);
    public static float AmazonInviteRewardPPCash => Get(2f);
    public static int AmazoncardInvalid => Get(7);
    public static bool AmazonIsSuccess => Get(false);
    public static float TreeDropBall => Get(0.35f);
    public static int[] TreeDropBallMub => Get<int[]>([3, 5]);
    public static int BallMub => Get(25);
    public static int TreeDropTime => Get(4);
    public static float TreeDropProb => Get(0.17f);
    public static float[] OneDayFrontRate => Get<float[]>([1, 0]);
    public static float[] OneDayBackRate => Get<float[]>([0.5f, 0.5f]);
}
