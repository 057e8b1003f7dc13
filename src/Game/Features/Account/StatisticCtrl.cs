namespace Quillmoor;

/// <summary>Sends analytics events for the cash features and for spent coins.</summary>
public sealed class StatisticCtrl : BaseCtrl
{
    private const string CoinKey = PlayerDataMgr.KeyPrefix + nameof(PlayerDataMgr.coin);

    private static ChannelMgr Stats => ChannelMgr.Instance;

    public static void RecordPayPalHomepage() => Record(EventNames.Paypal_homepage);

    public static void RecordPayPalImpression() => Record(EventNames.PayPal_impression);

    public static void RecordPayPalClick() => Record(EventNames.PayPal_click);

    public static void RecordPayPalRewardSuccess() => Record(EventNames.PayPal_reward_success);

    protected override void AddListeners()
    {
        ValueChangeDispatcher<double>.Instance.AddListener(CoinKey, OnCoinChanged);
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, ReportGiftsSwitch);
        CtrlDispatcher.AddListener(CtrlMsg.GiftsSwitchChanged, ReportGiftsSwitch);
    }

    private static void Record(string name)
    {
        UserSessionCtrl.CountEvent(name);
        Stats.SendEvent(name);
    }

    private static void ReportGiftsSwitch()
    {
        var isOn = CommonUtil.Instance.IsGiftsOn();
        UserSessionCtrl.SetStatus(EventNames.PayPal_turn_on, isOn ? 1 : 0);
        Stats.SendEventParam(EventNames.PayPal_turn_on, isOn ? "1" : "0");
        if (!isOn)
            return;
        Stats.SendEvent(EventNames.gifts_switch_on);
        Stats.SendEventValue(EventNames.gifts_switch_open_duration, (int)GameRun.Current.Clock.RealTime);
    }

    private static void OnCoinChanged(ValueChange<double> change)
    {
        if (change.NewValue < change.OldValue)
            FbEvents.LogSpentCredits(CreditKind.Coin, "Coin_Null", change.NewValue - change.OldValue);
    }
}
