/*
 * Offers a tool for watching a video and reports the answer through the callback in the offer. The
 * countdown, the close button and any other closing count as a refusal, a finished video as
 * acceptance. All of them go through Answer, which clears the offer, so the callback gets one
 * answer only. OnRefresh pauses the countdown while a video is being watched or another popup is
 * on top.
 */
using static Quillmoor.G008_propPush;

namespace Quillmoor;

/// <summary>Offers a free tool for a video. The offer lasts ten seconds, and the board waits for the answer.</summary>
public sealed class PropPushUI : BaseUI<com_propPush>
{
    private const int Seconds = 10;
    private const int LastSeconds = 3;
    private PropPushData? offer;
    private Tween? countdown;
    private bool isWatching;
    private string kind = "";
    /// <summary>
    /// The second last shown. The countdown reports far more often than once per second, and
    /// ShowLeft skips repeated values.
    /// </summary>
    private int left;

    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup(sound: GameAudioConst.Tips);
        info.NeedUpdate = true;
    }

    protected override void OnBindModels() => offer = Ctrl<PropPushUICtrl>().Param;

    protected override void OnCreate()
    {
        Panel.Watch.OnClick(Watch);
        Panel.Close.OnClick(Decline);
    }

    protected override void OnOpenBefore()
    {
        // Also the prefix of the event names sent by this screen, such as "tips_popup" or
        // "failed_close_times".
        kind = offer!.IsTips ? "tips" : "failed";
        ChannelMgr.Instance.SendEvent(kind + "_popup");
        Panel.KindPage.SelectedIndex = offer.IsTips ? 0 : 1;
        Panel.OfferPage.SelectedIndex = offer.IsReset ? 0 : 1;
        UIUtil.FadeInAfter(Panel.Close, GameSettingConst.BtnDuration);
        countdown = GameRun.Current.Tweens.Run(Seconds, ShowLeft).For(Panel).Then(Decline);
    }

    /// <summary>Pauses the countdown behind other popups, such as the one for a lost connection.</summary>
    protected override void OnRefresh() => countdown!.IsPaused = isWatching || UIMgr.GetTopPopup() != this;

    protected override void OnClose()
    {
        countdown?.Kill();
        // Counts as a refusal unless Grant has answered already; in that case the offer is null
        // and this does nothing.
        Answer(false);
    }

    private void ShowLeft(float part)
    {
        // Part runs from 0 to 1, and rounding up keeps a started second visible. At 0.75, 2.5
        // seconds are left, so 3 is shown and the first warning sound plays. At 1 the result is 0,
        // which is silent.
        var now = (int)MathF.Ceiling((1 - part) * Seconds);
        if (now == left)
            return;
        left = now;
        Panel.Countdown.SetText(left);
        if (left is > 0 and <= LastSeconds)
            AudioMgr.Instance.PlayDynamicEffect(SoundNames.gp_HeChen1);
    }

    private void Watch()
    {
        // Set before the video starts, so that OnRefresh holds the countdown and the offer does
        // not expire meanwhile.
        isWatching = true;
        RewardUtil.WatchVideoSucceed(Grant);
    }

    private void Grant()
    {
        if (IsClosed || offer == null)
            return;
        var data = QMLocalDataCtrl.Instance;
        var prop = offer.IsReset ? PropSystem.Reset : PropSystem.Meteor;
        data.PropCount[prop]++;
        data.SavePropCount();
        // Using this gift must not count as a use of the tool. The count therefore starts one lower.
        data.CurPropTimes[prop]--;
        data.SaveCurPropTimes();
        GameDispatcher.Dispatch(GameMsg.PropSelected, prop);
        // Must come before RequestClose, because OnClose answers false if the offer is still open.
        Answer(true);
        PlayerDataMgr.Instance.Commit();
        RequestClose();
        ChannelMgr.Instance.SendEvent(kind + "_ad_click");
    }

    private void Decline()
    {
        ChannelMgr.Instance.SendEvent(kind + "_close_times");
        RequestClose();
    }

    private void Answer(bool isTaken)
    {
        var callback = offer?.Callback;
        // Cleared before the call, so that a callback which closes this screen cannot cause a
        // second answer.
        offer = null;
        callback?.Invoke(isTaken);
    }
}

public sealed class PropPushUICtrl() : ScreenCtrl<PropPushUI, PropPushData>(UICtrlMsg.PropPushOpen, UICtrlMsg.PropPushClose);
