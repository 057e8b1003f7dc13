namespace Quillmoor;

public sealed class AchievementVO : BaseVO
{
    public int group, achievementType, param, paramCount;
    public float rewardAchievement;
    public string achievementName = "", displayText = "";
    public bool remove, isCoverCount;
}

/// <summary>A condition that unlocks a card. "{N}" in the text is the progress.</summary>
[Table(VOIdentifyType.Client)]
public sealed class ActivityCardMissionVO : BaseVO
{
    public int MissionType;
    public string MissionDesc = "";
    public int AchieveCondition;
    public string Multi_MissionDesc = "";
}

/// <summary>A card that the player can exchange cash for, with the stages that follow.</summary>
public sealed class ActivityCardVO : BaseVO
{
    public bool isServer;
    public int OutputCardType, CardType, CardDenomination;
    public int[] Status = [];
    public int[]? MissionIDArray;
}

public sealed class AmazonValueCardVO : BaseVO
{
    public bool isServer;
    public int OutputCardType, CardDenomination;
    public int[] Status = [];
}

/// <summary>Currency and cards of a country. The first row applies to all countries without a row.</summary>
public sealed class CardLocalVO : BaseVO
{
    public string Name = "", Codename = "", currency = "";
    public double Value;
    public int CardType;
    public string CardName = "";
    public int BuyManner, CardType2;
    public string Card2Name = "";
    public int BuyManner2;
}

/// <summary>
/// A stage of an exchanged card: waiting for videos (type 1), a queue (type 2) or a rank (type 3). Two numbers are a range. Waiting times are in
/// whole days.
/// </summary>
public sealed class CardStatusVO : BaseVO
{
    public int status, video;
    public int[] waitTimes = [], quePeople = [];
    public int adSpeed, sendRank, randomTime;
    public int[] randomQue = [], adPeople = [];
}

/// <summary>Number of diamonds in a reward, for players whose highest balance is below the interval.</summary>
public sealed class DiamondOutputVO : BaseVO
{
    public float DiamondInterval;
    public int[] GameValue = [];
    public bool IsVideo;
}

public sealed class DiamondRedeemVO : BaseVO
{
    public int Manual, ManualType, baseValue, Diamond;
}

/// <summary>Settings of the exchange features, the diamond tree and the cards to flip.</summary>
public sealed class ExchangeCommonVO : StaticVO;

public sealed class InsterstitialVO : BaseVO
{
    public int activation, insertMax, insertInterval, intervalInvalid;
}

public sealed class InviteVO : BaseVO
{
    public int PayPalCardPrice, InviteNum;
    public string ActivityOpening = "";
}

/// <summary>Amount of cash in a reward, for players whose highest balance is below <see cref="HistoryValue"/>.</summary>
public sealed class PayPalCardVO : BaseVO
{
    public float HistoryValue;
    public float[] BeforeInterval = [], BigQuota = [];
    public bool isVideo;
}

public sealed class Sheet2VO : BaseVO;

public sealed class SpecialInviteRewardVO : BaseVO
{
    public string code = "";
    public float reward;
}

/// <summary>A slot of the wheel, in the order in which the wheel shows them. Type 1 is diamonds, 2 cash, 3 no prize.</summary>
public sealed class TurntableVO : BaseVO
{
    public int Type;
    public float Rate;
    public int TurbValue;
}
