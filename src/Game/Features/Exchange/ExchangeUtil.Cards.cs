namespace Quillmoor;

public enum CardMissionType
{
    ContinuousLoginDays = 1,
    AdCount,
    PlayerLevel,
    VIP,
    VIPDay,
}

public enum PayPalOutputType
{
    Normal = 1,
}

/// <summary>Prices and conditions of cash cards, and the amounts of cash rewards.</summary>
public static partial class ExchangeUtil
{
    private static readonly string[] RedeemTypes = ["", "PP", "PP_SUB", "PP_ACT", "PP_IAP"];

    /// <summary>The table row that requests name as the source of a charge for an exchange.</summary>
    private static ExchangeCommonVO Source => ExchangeCommonVOModel.Instance.GetVOByStaticKey(nameof(ExchangeCommonVOStatic.InviteRewardPPCash))!;

    public static int GetCountryCardType(int slot) => slot == 2 ? GetCardLocalVO().CardType2 : GetCardLocalVO().CardType;

    public static int GetCardType(ActivityCardVO? card) =>
        card == null ? (int)CardType_Common.PayPal : IsPayPalGold(card) ? card.CardType : GetCountryCardType(1);

    public static bool IsPayPalGold(ActivityCardVO card) => card.CardType == (int)CardType_Common.PayPalGold;

    public static double GetNeedValue(ActivityCardVO? card) => card == null ? 0 : RoundPrice(card.CardDenomination);

    /// <summary>Returns a price in dollars that is a round amount in the country's currency.</summary>
    public static double RoundPrice(int dollars) => ToLocalValue(dollars, roundOff: true) / GetCardLocalVO().Value;

    public static bool IsValueEnough(ActivityCardVO card) => HasCash(GetNeedValue(card));

    public static string GetRedeemType(ActivityCardVO card) => RedeemTypes.ElementAtOrDefault(card.OutputCardType) ?? "";

    public static bool IsAllMissionDone(ActivityCardVO? card) => card?.MissionIDArray?.All(IsMissionDone) ?? false;

    public static bool IsCardUnlocked(ActivityCardVO? card) => CommonUtil.Instance.IsGiftsOn() && IsAllMissionDone(card);

    public static bool IsMissionDone(int id) =>
        ActivityCardMissionVOModel.Instance.HasId(id) && ActivityCardMissionVOModel.Instance.GetVO(id)! is var mission
        && GetMissionCurValue(mission) >= mission.AchieveCondition;

    public static int GetMissionProgress(CardMissionType type) => type switch
    {
        CardMissionType.ContinuousLoginDays => ModuleMgr.Instance.GetModel<LoginModel>().data?.login_days ?? 0,
        CardMissionType.AdCount => GetAdCount(),
        CardMissionType.PlayerLevel => Player.level,
        _ => 0,
    };

    public static int GetMissionCurValue(ActivityCardMissionVO mission) => GetMissionProgress((CardMissionType)mission.MissionType);

    public static string GetMissionDesc(ActivityCardMissionVO mission)
    {
        var progress = GetMissionCurValue(mission);
        return GetMissionTemplate(mission).Replace("{N}", ColorText(progress >= mission.AchieveCondition, $"{progress}/{mission.AchieveCondition}"));
    }

    public static string GetMissionTemplate(ActivityCardMissionVO mission) => (CardMissionType)mission.MissionType switch
    {
        CardMissionType.ContinuousLoginDays =>
            LangueText.GetText(LangueVOSKey.ContinuousLogin, "Log in on [color=#FFF25E][size=25]{N}[/size][/color] days"),
        CardMissionType.AdCount => LangueText.GetText(LangueVOSKey.Use_Function, "Receive  [color=#FFF25E][size=25]{N}[/size][/color]  video rewards"),
        CardMissionType.VIP => LangueText.GetText(LangueVOSKey.Become_a_VIP, "Become a VIP [color=#FFF25E][size=25]{N}[/size][/color]"),
        CardMissionType.VIPDay =>
            LangueText.GetText(LangueVOSKey.Use_VIP_function, "Use VIP function for [color=#FFF25E][size=25]{N}[/size][/color] consecutive days"),
        _ => mission.MissionDesc,
    };

    public static int GetAdCount() => Player.watchAdCount;

    /// <summary>Starts a counter of watched videos and returns its id.</summary>
    public static int NewAdCountId()
    {
        var id = Player.cardAdCount.Count + 1;
        while (Player.cardAdCount.ContainsKey(id))
            id++;
        Player.cardAdCount[id] = GetAdCount();
        Player.SaveField(nameof(Player.cardAdCount));
        return id;
    }

    public static void ResetAdCount(int id)
    {
        if (!Player.cardAdCount.ContainsKey(id))
            return;
        Player.cardAdCount[id] = GetAdCount();
        Player.SaveField(nameof(Player.cardAdCount));
    }

    public static int GetAdCountSince(int id) => Player.cardAdCount.TryGetValue(id, out var start) ? GetAdCount() - start : 0;

    public static List<int> GetInviteRedeemIds() =>
        [.. (ModuleMgr.Instance.GetModel<InfoModel>().info.basic?.REDEEM_INVITEs?.INVITE ?? []).Select(static reward => reward.id)];

    /// <summary>Creates the request that charges the balance of a card type.</summary>
    public static C2S_update_spec_coin CreateCost(double amount, CardType_Common type) =>
        PlayerDataMgr.CreateCoinRequest(type == CardType_Common.Amazon ? "AWS" : "PP", -amount, Source, "");

    public static bool CostSpecCoin(double amount, CardType_Common type) => type switch
    {
        CardType_Common.Amazon => Player.AddAmazonCoin(-amount, Source, ""),
        CardType_Common.PayPal => Player.AddSpecCoin(-amount, Source, ""),
        _ => false,
    };

    public static bool CostCredit(int amount) => Player.AddCredit(-amount, Source, "", 1);

    /// <summary>Returns the row for the highest cash balance that the player has ever had. It limits the amount of rewards.</summary>
    public static PayPalCardVO GetPayPalCardVO()
    {
        Player.historyMaxPayPal = Math.Max(Player.historyMaxPayPal, Player.PPCoin);
        var rows = PayPalCardVOModel.Instance.GetVOList();
        return rows.FirstOrDefault(static row => Player.historyMaxPayPal < row.HistoryValue) ?? rows[^1];
    }

    public static bool IsVideoCard(PayPalCardVO? row) => row is { isVideo: true };

    public static double RandomPayPalReward(PayPalOutputType type)
    {
        var range = IsBeforeFirstCard(type) ? GetPayPalCardVO().BeforeInterval : GetPayPalCardVO().BigQuota;
        return RoundToShown(RandomUtil.Range(range[0], range[1]));
    }

    public static string GetPayPalRewardField(PayPalOutputType type) =>
        IsBeforeFirstCard(type) ? nameof(PayPalCardVO.BeforeInterval) : nameof(PayPalCardVO.BigQuota);

    /// <summary>Returns a random reward for the player, and the row and field that contain its range.</summary>
    public static (double Reward, PayPalCardVO Row, string Field) GetPayPalReward(PayPalOutputType type) =>
        (RandomPayPalReward(type), GetPayPalCardVO(), GetPayPalRewardField(type));

    /// <summary>Returns true if the reward uses the range for players who have not redeemed the first card.</summary>
    private static bool IsBeforeFirstCard(PayPalOutputType type) => type == PayPalOutputType.Normal && Player.cardData_old.status <= 0;

    /// <summary>Opens the cash cards, or the first card until it is redeemed. Does nothing if the cash features are off.</summary>
    public static void OpenExchangeMain()
    {
        if (CommonUtil.Instance.IsGiftsOn() && !Exchange_oldModel.TryOpen())
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.ExchangeMain_VellOpen);
    }

    public static void OpenInvite()
    {
        if (ModuleMgr.Instance.GetModel<LoginModel>().IsFunctionEnabled())
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.NewMakeup_InviteOpen);
    }
}
