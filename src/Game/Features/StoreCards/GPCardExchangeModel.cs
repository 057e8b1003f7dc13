namespace Quillmoor;

/// <summary>The store cards that the player has collected, and the next one on the ladder.</summary>
public sealed class GPCardExchangeModel : BaseModel
{
    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    private static int CardId => Math.Max(1, Player.googlePlayCardID);

    public static float GetNextValue() => GPCardVOModel.Instance.GetVO(CardId)?.card ?? 0;

    public static bool IsAvailable() => FeatureSwitch.isOpenGPCard && CommonUtil.Instance.IsGiftsOn();

    /// <summary>Returns true if the player can win another card today. The last step of the ladder cannot be won.</summary>
    public static bool CanAddGooglePlayCard()
    {
        if (!IsAvailable())
            return false;
        if (CardId >= GPCardVOModel.Instance.GetCount())
            return Refuse("GooglePlayCardID", CardId);
        return Player.todayGooglePlayCardRewardCount < AppCommonVOStatic.gpCardRewardDailyMaxCount
            || Refuse("TodayAddGPCardCount", Player.todayGooglePlayCardRewardCount);
    }

    /// <summary>Adds a card with this value. If it is null, adds the next card of the ladder and moves up one step.</summary>
    public static void AddReward(float? value)
    {
        Player.totalGooglePlayCardReward += value ?? GetNextValue();
        Player.todayGooglePlayCardRewardCount++;
        if (value == null)
            Player.googlePlayCardID = CardId + 1;
        Player.Commit();
    }

    protected override void AddListeners()
    {
        if (FeatureSwitch.isOpenGPCard)
            CtrlDispatcher.AddListener(CtrlMsg.NewLoginDay, static () => Player.todayGooglePlayCardRewardCount = 0);
    }

    private static bool Refuse(string name, int value)
    {
        LogUtil.Log($"[GPCardCongratulationUICtrl] CanAddGooglePlayCard  {name}:{value}, reach max return false");
        return false;
    }
}
