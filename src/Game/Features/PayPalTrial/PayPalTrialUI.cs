/*
 * Draws the state of the cash trial from PayPalTrialModel and keeps no progress of its own.
 * Everything visible is rebuilt in one method, Refresh, which runs on opening, from a loop timer,
 * after a language change and whenever PayPalTrialChanged is dispatched. Button clicks leave the
 * screen: they go to static methods of PayPalTrialUICtrl or to the channel manager, and their
 * effect returns through the model and that message.
 */
using static Quillmoor.CS610_paypalTrial;

namespace Quillmoor;

/// <summary>The player's progress in the cash trial.</summary>
public sealed class PayPalTrialUI : BaseUI<com_paypalTrial>
{
    private PayPalTrialModel trial = null!;
    private TimerTask clock = null!;

    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnBindModels() => trial = Model<PayPalTrialModel>();

    protected override void OnCreate()
    {
        Panel.CutTime.OnClick(PayPalTrialUICtrl.WatchVideo);
        Panel.Redeem.OnClick(PayPalTrialUICtrl.Redeem);
        Panel.Share.OnClick(ChannelMgr.Instance.SharePayPalTrial);
        Panel.Friends.OnClick(PayPalTrialUICtrl.ShowFriends);
    }

    protected override void OnOpen()
    {
        Refresh();
        clock = TimerUtil.GetTimer().AddLoopTimer(1, _ => Refresh());
    }

    /// <summary>
    /// Stops the timer that OnOpen started, as it would otherwise go on calling Refresh for a
    /// closed panel.
    /// </summary>
    protected override void OnClose() => clock.Remove();

    protected override void OnLanguageChanged() => Refresh();

    protected override void AddListeners() => UICtrlDispatcher.AddListener(UICtrlMsg.PayPalTrialChanged, Refresh);

    private void Refresh()
    {
        var (account, now) = (CommonUtil.Instance, TimeMgr.Instance.GetServerTimestamp());
        var isTimeReached = trial.IsOnlineTimeReached();
        // The clamp shows a target time that has passed as zeros instead of negative parts.
        var (hours, minutes, seconds) = TimeMgr.SplitHms(Math.Max(0, trial.TargetTime - now));
        Panel.Hours.SetText(hours.ToString(isTimeReached ? "000" : "00", CultureInfo.InvariantCulture));
        Panel.Minutes.SetText(minutes.ToString("00", CultureInfo.InvariantCulture));
        Panel.Seconds.SetText(seconds.ToString("00", CultureInfo.InvariantCulture));
        Panel.Value.SetText(trial.IsReceived
            ? LangueText.GetText("Successfully")
            : account.GetCurrency() + " " + (account.GetUsdRate() * trial.FirstRedeemUsd).ToString("F2", CultureInfo.InvariantCulture));
        Panel.Online.SetText($"( {(isTimeReached ? 1 : 0)}/1 )");
        // Extra invitations are capped: 7 invited friends with 5 required read "( 5/5 )".
        Panel.FriendCount.SetText($"( {Math.Min(PayPalTrialModel.GetInvitedCount(), trial.RequiredFriends)}/{trial.RequiredFriends} )");
        Panel.CutTime.Time.SetText(LangueText.GetText("-{0}H Time").Replace("{0}", trial.AdsReduceTime.ToString(CultureInfo.InvariantCulture)));
        Panel.Cooldown.SetText(TimeMgr.FormatCountdown(trial.NextAdTime - now));
        // Once the time is reached, only the friends decide the page. Before that, "cooling" needs
        // remaining videos as well as a running cooldown, so without videos the page is "waiting".
        Panel.StatePage.SelectedPage = isTimeReached ? trial.HasEnoughFriends() ? "ready" : "friends"
            : trial.AreVideosLeft() && trial.IsCooling() ? "cooling" : "waiting";
        Panel.CutTime.Enabled = trial.AreVideosLeft() && !trial.IsCooling();
        Panel.Redeem.Visible = FeatureSwitch.isOpenRedeem && !trial.IsReceived;
        Panel.Redeem.Enabled = trial.CanRedeem();
    }
}
