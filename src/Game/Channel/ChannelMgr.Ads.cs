/*
 * Runs reward videos and interstitials over the current channel and turns its ad reports into
 * answers for the callers. ShowVideoAd and ShowInterstitial store the caller's callback and then
 * start the ad; the handlers for rewarded, closed and failed reports, added in AddListeners, later
 * answer and clear it. One video and one interstitial can be pending at a time. A poll, created
 * paused in StartUp, preloads reward videos after a finished one leaves no cached successor, and
 * pauses again once one is ready.
 */
namespace Quillmoor;

/// <summary>Reward videos and interstitial ads.</summary>
public sealed partial class ChannelMgr
{
    private const double VideoPollInterval = 5;
    private const double VideoWait = 5;

    private readonly MsgArgs watchInterstitial = new(CtrlCommonMsg.WatchInterstitial, 1);
    private readonly MsgArgs watchVideo = new(CtrlCommonMsg.WatchVideo, 1);
    private Action<bool>? interstitialDone;
    /// <summary>
    /// Callback of the pending video, or null. The first report of rewarded, closed or failed takes
    /// it, so a close after a reward finds null and cannot answer false.
    /// </summary>
    private Action<bool>? videoDone;
    private bool isVideoCached;
    /// <summary>
    /// Null until StartUp, while the listeners exist from Init on, hence the null checks where it
    /// is used.
    /// </summary>
    private TimerTask? videoPoll;

    /// <summary>Rewards each video without showing it. Ignored in a release build.</summary>
    public bool PassAds { get; set; }

    /// <summary>False only if ads are switched off for a test. A release build always has them.</summary>
    private static bool AreAdsOn => Channel.IsRelease || !PlayerDataMgr.Instance.adState;

    /// <summary>Shows a reward video. The callback receives true if the player has earned the reward.</summary>
    public void ShowVideoAd(Action<bool> callback)
    {
        if (AreAdsOn)
            ShowVideoAd(InterstitialPlacement.RewardVideo, callback);
        else
            callback(true);
    }

    public void ShowVideoAd(string placement, Action<bool> callback)
    {
        SendEvent(EventNames.video_sdk_touch_button);
        if (!Channel.IsRelease && PassAds)
        {
            LogUtil.Log("[ChannelMgr]ShowVideoAd: Is GM Pass Ads.");
            callback(true);
            return;
        }
        if (!Bridge.IsPreLoadVideoAdSuccess(placement))
        {
            Bridge.PreLoadVideoAd(placement);
            AppFacade.ShowToast("Watch video loading, Please try again.");
            callback(false);
            return;
        }
        AppFacade.ShowWaitingTimeout(VideoWait, static () => AppFacade.ShowToast("Watching video failed, Please try again."));
        // An earlier request that got no report is answered with false here, since storing the new
        // callback would lose it. The new one is stored before the show call, so that a report
        // raised during that call finds it.
        TakeVideoCallback()?.Invoke(false);
        videoDone = callback;
        Bridge.ShowVideoAd(placement);
        SendUserEvent(EventNames.video_ad_play);
    }

    public void LoadVideoAd() => Bridge.PreLoadVideoAd(InterstitialPlacement.RewardVideo);

    /// <summary>
    /// Shows an interstitial, unless ads are switched off or none is due. Returns true if it starts. The callback receives true if it was shown, or
    /// if ads are switched off.
    /// </summary>
    public bool ShowInterstitial(Action<bool>? callback) => ShowInterstitial(InterstitialPlacement.Close, callback);

    public bool ShowInterstitial(string placement, Action<bool>? callback)
    {
        // With ads off no random draw is made, and readiness is asked only after a successful
        // draw. If nothing begins, ads off answers true, while a failed draw or a missing ad
        // answers false.
        var begins = AreAdsOn && CanShowInterstitial() && IsInterstitialReady();
        if (begins)
            ShowInterstitialNow(placement, callback);
        else
            callback?.Invoke(!AreAdsOn);
        return begins;
    }

    /// <summary>Returns true at random, with the percentage that the server has set.</summary>
    public bool CanShowInterstitial()
    {
        if (Login.data == null)
            return true;
        // A missing setting counts as 0. A value of 30 gives 0.3, so a draw of 0.25 passes and 0.6
        // does not. Zero returns early, because a draw of exactly 0 would pass the final
        // comparison.
        var percent = ModuleMgr.Instance.GetModel<InfoModel>().info.basic?.IDP ?? 0;
        var probability = (float)percent / 100;
        if (probability == 0)
        {
            LogUtil.Log(string.Create(CultureInfo.InvariantCulture, $"[ChannelMgr]CanShowInterstitial 不显示插屏 IDP:{percent} probability:{probability}"));
            return false;
        }
        var draw = MathUtil.Random01();
        LogUtil.Log(string.Create(CultureInfo.InvariantCulture,
            $"[ChannelMgr]CanShowInterstitial probability:{probability} randomSeed:{draw} 是否显示插屏{draw < probability}"));
        return probability >= draw;
    }

    public bool IsInterstitialReady() => Bridge.IsPreLoadInterstitialAd(InterstitialPlacement.Close);

    public void LoadInterstitial() => Bridge.PreLoadInterstitialAd(InterstitialPlacement.Close);

    private void StartVideoPoll()
    {
        videoPoll = TimerUtil.GetTimer().AddLoopTimer(VideoPollInterval, _ => OnVideoPollTick());
        videoPoll.SetActive(false);
    }

    private void ShowInterstitialNow(string placement, Action<bool>? callback)
    {
        interstitialDone = callback;
        Bridge.ShowInterstitialAd(placement);
        SendUserEvent(EventNames.interstitial_ad_show);
    }

    private void OnInterstitialClosed()
    {
        var done = interstitialDone;
        // Cleared before the call, so that a callback which shows the next interstitial does not
        // have its own callback wiped.
        interstitialDone = null;
        done?.Invoke(true);
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.CommonChange, watchInterstitial);
    }

    private void OnVideoRewarded()
    {
        TakeVideoCallback()?.Invoke(true);
        RefreshVideoReady();
        AppFacade.HideWaiting();
        SendUserEvent(EventNames.video_ad_complete);
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.CommonChange, watchVideo);
    }

    private void OnVideoClosed()
    {
        TakeVideoCallback()?.Invoke(false);
        RefreshVideoReady();
        AppFacade.HideWaiting();
    }

    private void OnVideoFailed()
    {
        TakeVideoCallback()?.Invoke(false);
        AppFacade.HideWaiting();
    }

    private Action<bool>? TakeVideoCallback()
    {
        var done = videoDone;
        videoDone = null;
        return done;
    }

    private void RefreshVideoReady()
    {
        isVideoCached = Bridge.IsPreLoadVideoAdSuccess(InterstitialPlacement.RewardVideo);
        if (isVideoCached)
            return;
        // The load below is the first attempt; the poll repeats it until a video is cached.
        videoPoll?.SetActive(true);
        LoadVideoAd();
    }

    private void OnVideoPollTick()
    {
        // Nothing is checked or loaded while a video awaits its report; the timer stays active and
        // tries again at the next tick.
        if (videoDone != null)
            return;
        isVideoCached = isVideoCached || Bridge.IsPreLoadVideoAdSuccess(InterstitialPlacement.RewardVideo);
        if (isVideoCached)
            videoPoll?.SetActive(false);
        else
            LoadVideoAd();
    }
}
