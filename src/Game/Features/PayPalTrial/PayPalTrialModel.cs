namespace Quillmoor;

/// <summary>The cash trial. It pays a first amount to players who have played long enough and invited friends. Videos shorten the time.</summary>
public sealed class PayPalTrialModel : BaseModel
{
    private const int Hour = 3600;
    private PayPalTrialConf rules = new();

    public bool IsReceived { get; private set; }

    /// <summary>The time at which the player will have played long enough.</summary>
    public long TargetTime { get; private set; }

    public int OnlineSeconds { get; private set; }

    public int TodayAdCount { get; private set; }

    /// <summary>The time from which the player can watch the next video.</summary>
    public long NextAdTime { get; private set; }

    /// <summary>The profiles of the invited friends.</summary>
    public List<FriendInfo> Friends { get; set; } = [];

    public double FirstRedeemUsd => rules.first_redeem_usd;

    public int RequiredFriends => rules.require_friends_count;

    public float AdsReduceTime => rules.ads_reduce_time;

    private static long Now => TimeMgr.Instance.GetServerTimestamp();

    private int RequiredSeconds => (int)(rules.require_online_time * Hour);

    public bool IsAvailable() => !IsReceived && CommonUtil.Instance.IsGiftsOn() && FirstRedeemUsd > 0;

    public bool IsOnlineTimeReached() => TargetTime <= Now;

    /// <summary>Returns the number of invited friends. Their ids come with the login.</summary>
    public static int GetInvitedCount() => Model<InfoModel>().GetInvite()?.friends?.Count ?? 0;

    public bool HasEnoughFriends() => GetInvitedCount() >= RequiredFriends;

    public bool CanRedeem() => IsAvailable() && IsOnlineTimeReached() && HasEnoughFriends();

    /// <summary>Returns true if so little time is left that videos no longer shorten it.</summary>
    public bool IsInAdCoolingRange() => (int)(rules.ads_cooling_time_threshold * Hour) >= RequiredSeconds - OnlineSeconds;

    public bool AreVideosLeft() => !IsInAdCoolingRange() && TodayAdCount < rules.ads_daily_limit;

    public bool IsCooling() => NextAdTime >= Now;

    public void Store(PayPalTrialInfo info)
    {
        IsReceived = info.is_got;
        OnlineSeconds = info.valid_online_time;
        TargetTime = Now + RequiredSeconds - OnlineSeconds;
        NextAdTime = info.last_ad_time + rules.ads_cooldown_time;
        TodayAdCount = info.today_watchad_cnt;
    }

    public void StartCooldown() => NextAdTime = Now + rules.ads_cooldown_time;

    protected override void AddListeners()
    {
        if (FeatureSwitch.isOpenPayPalTrial)
            CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, ReadRules);
    }

    private void ReadRules()
    {
        if (CommonUtil.Instance.GetConf()?.paypal_trial is not { } conf)
            return;
        LogUtil.Log($"[{Name}] OnGameStart() conf:{JsonUtil.ToJson(conf)}");
        rules = conf;
    }
}
