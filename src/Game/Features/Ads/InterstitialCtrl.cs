namespace Quillmoor;

/// <summary>Limits interstitial ads: not in the first days, only a few per day, and with a minimum interval.</summary>
public sealed class InterstitialCtrl : BaseCtrl
{
    private InsterstitialVO? limits;

    public static InterstitialCtrl Instance => ModuleMgr.GetCtrl<InterstitialCtrl>();

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    private static long Now => TimeMgr.Instance.GetLocalTimestamp();

    /// <summary>Shows an interstitial if all limits allow it. Otherwise the callback does not run.</summary>
    public void ShowInterstitial(Action<bool>? callback = null)
    {
        if (limits == null)
            return;
        var gap = Player.interstitial_TimeStamp - Now;
        (bool IsMet, string Name, long Value)[] rules =
        [
            (Player.interstitial_ActiveDay > limits.activation, "ActiveDay", Player.interstitial_ActiveDay),
            (Player.interstitial_TodayClickCount < limits.intervalInvalid, "TodayClickCount", Player.interstitial_TodayClickCount),
            (Player.interstitial_TodayShowCount < limits.insertMax, "TodayShowCount", Player.interstitial_TodayShowCount),
            (gap < 1 || gap > limits.insertInterval, "timeStampGap", gap),
        ];
        foreach (var (isMet, name, value) in rules)
        {
            if (isMet)
                continue;
            LogUtil.LogNotice($"[InterstitialCtrl] ShowInterstitial() return {name}: {value}");
            return;
        }
        InterstitialPlacement.ShowOnClose(callback);
    }

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.NewLoginDay, OnNewLoginDay);
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, ReadLimits);
        ChannelDispatcher.Instance.AddListener(ChannelRawMsg.InterstitialAdClick, OnClicked);
        ChannelDispatcher.Instance.AddListener(ChannelRawMsg.InterstitialAdClose, OnClosed);
    }

    private static void OnNewLoginDay()
    {
        Player.interstitial_TodayShowCount = 0;
        Player.interstitial_ActiveDay++;
        Player.interstitial_TodayClickCount = 0;
    }

    private static void OnClicked()
    {
        LogUtil.LogNotice("[InterstitialCtrl] OnInterstitialClick() ");
        Player.interstitial_TodayClickCount++;
    }

    private void ReadLimits() => limits = InsterstitialVOModel.Instance.GetFirstVO();

    private void OnClosed()
    {
        LogUtil.LogNotice("[InterstitialCtrl] OnInterstitialClose() ");
        Player.interstitial_TodayShowCount++;
        Player.interstitial_TimeStamp = Now + (limits?.insertInterval ?? 0);
    }
}
