namespace Quillmoor;

/// <summary>Settings of the application: invitations, share texts, links.</summary>
public sealed class AppCommonVO : StaticVO;

/// <summary>A day of the monthly check-in. The id is the day.</summary>
public sealed class CheckInVO : BaseVO
{
    public int reward, interstitial, video;
}

/// <summary>A step of the card ladder. The last one is never reached.</summary>
public sealed class GPCardVO : BaseVO
{
    public float card;
}

[Table(VOIdentifyType.Client)]
public sealed class IAPVO : BaseVO
{
    public string productType = "", debug_productId = "", productId = "";
    public int logicId, count;
    public string text1 = "", text2 = "";
}

/// <summary>Limits how often a kind of reward can be claimed, on the first day and on later days.</summary>
public sealed class ModuleControlVO : KeyVO
{
    public bool isClose;
    public int newUseCount, useCount;
}

public sealed class RedeemVO : BaseVO
{
    public int amount;
    public string unit = "";
}

/// <summary>Maximum of cash that a player can collect. The id is the login day. The last row applies to all later days.</summary>
public sealed class RewardsMaxVO : BaseVO
{
    public float allCashRewardsMax;
}

[Table(VOIdentifyType.Client)]
public sealed class ShareConfigVO : BaseVO
{
    public string jump = "", androidLink = "";
}

/// <summary>
/// A daily task, or an achievement (type 2). A claimed task is removed from the list if <see cref="joinId"/> names a successor. Reward type 2 is
/// coins, 3 is cash.
/// </summary>
public sealed partial class TaskVO : BaseVO
{
    public int type;
    public string taskKey = "";
    public string? desc;
    public int value, joinId, rewardType, reward;
}

/// <summary>General settings.</summary>
public sealed class CommonVO : StaticVO
{
    public string staticType = "";
}

public sealed class RewardTypeVO : BaseVO
{
    public int giftPack, ppCard;
}

public sealed class ScheduleVO : BaseVO
{
    public int interval, BlackInterval;
    public int[] rewardId = [], blackRewardId = [];
}

/// <summary>A day of the sign-in rewards. Type 1 is cash, type 2 diamonds. The "black" pair applies while cash is switched off.</summary>
public sealed class SignVO : BaseVO
{
    public int day, type, value, blackType, blackValue;
}

[Table(VOIdentifyType.Local)]
public sealed class AppLocalVO : BaseVO
{
    public int value;
}
