/*
 * Takes named texts from native code and from the channel's desktop answers, and turns them into
 * messages for the game. Receive looks up the name in Reports; the handler found there typically
 * reads the text, logs it and dispatches a message through ChannelDispatcher. On the base channel,
 * OnUpdate polls the network state, and changes go through Receive as well. That polling starts
 * only after InitCallBack has created the watched value.
 */
namespace Quillmoor;

/// <summary>Receives the reports of the native code and dispatches them as messages. A report has a name and one text.</summary>
public sealed class ChannelCallBackApi : Component
{
    private const string Tag = "[ChannelCB]";
    /// <summary>
    /// At 60 frames a second this gives four looks a second.
    /// </summary>
    private const int FramesPerLook = 15;

    /// <summary>
    /// The names must match what the sender passes letter for letter. The entry for
    /// onAndroidLifecycleListener does nothing, but keeps that report from being logged as unknown.
    /// </summary>
    private static readonly Dictionary<string, Action<string>> Reports = new()
    {
        ["networkStatusChanged"] = static text => ReceiveNetwork(bool.Parse(text)),
        ["onSdkChannel"] = Report(ChannelRawMsg.SdkChannel, "响应SDK渠道回调 sdkChannel: "),
        ["onAccountKitMobile"] = Report(ChannelRawMsg.AccountKitMobile, "响应验证手机号 mobile: "),
        ["onLoginBindToken"] = Report(ChannelRawMsg.LoginBindToken, "响应登入后绑定Token info: "),
        ["onAndroidLifecycleListener"] = static _ => { },
        ["shareSuccess"] = Report(ChannelRawMsg.ShareSuccess, "响应是否分享成功 isSuccess:", bool.Parse),
        ["onFirebaseToken"] = static _ => LogUtil.Log(Tag + "响应FirebaseToken"),
        ["updatePersonInfo"] = static text => LogUtil.Log(Tag + "响应更新用户信息 s:" + text),
        ["updateAppLists"] = static text => LogUtil.Log(Tag + "响应更新应用列表 s:" + text),
        ["sendAdwords"] = Report(ChannelRawMsg.SendAdwords, "响应发送Adwords"),
        ["onInterstitialAdLoadStart"] = Report(ChannelRawMsg.InterstitialAdLoadStart, "响应插屏广告开始加载 sdk:"),
        ["onInterstitialAdLoaded"] = Report(ChannelRawMsg.InterstitialAdLoaded, "响应插屏广告开始成功 sdk:"),
        ["onInterstitialAdFailedToLoad"] = Report(ChannelRawMsg.InterstitialAdFailedToLoad, "响应插屏广告加载失败 sdk:"),
        ["onInterstitialAdOpen"] = Report(ChannelRawMsg.InterstitialAdOpen, "响应插屏广告展示 sdk:"),
        ["onInterstitialAdClick"] = Report(ChannelRawMsg.InterstitialAdClick, "响应插屏广告点击 sdk:"),
        ["onInterstitialAdClose"] = Report(ChannelRawMsg.InterstitialAdClose, "响应插屏广告结束 sdk:"),
        ["onVideoAdLoadStart"] = Report(ChannelRawMsg.VideoAdLoadStart, "响应视频广告开始加载 sdk:"),
        ["onVideoAdLoaded"] = Report(ChannelRawMsg.VideoAdLoaded, "响应视频广告加载成功 sdk:"),
        ["onVideoAdFaiToLoaded"] = Report(ChannelRawMsg.VideoAdFailedToLoad, "响应视频广告加载失败 sdk:"),
        ["onVideoAdOpen"] = Report(ChannelRawMsg.VideoAdOpen, "响应开始播放视频广告 sdk:"),
        ["onVideoAdClick"] = Report(ChannelRawMsg.VideoAdClick, "响应点击了视频广告 sdk:"),
        ["onVideoAdRewarded"] = Report(ChannelRawMsg.VideoAdRewarded, "响应视频广告看完得到奖励 sdk:"),
        ["onVideoAdClosed"] = Report(ChannelRawMsg.VideoAdClosed, "响应视频广告关闭 sdk:"),
        ["onAdEvent"] = Report(ChannelRawMsg.AdEvent, ""),
        ["onHandlePurchase"] = Report(ChannelRawMsg.HandlePurchase, "订阅回调 onHandlePurchase originalJson:"),
        ["onBillingPurchasesResult"] = Report(ChannelRawMsg.BillingPurchasesResult, "IAP结果回调 onBillingPurchasesResult:",
            static text => int.Parse(text, CultureInfo.InvariantCulture)),
        ["onBillingSubscribePurchased"] = Report(ChannelRawMsg.BillingSubscribePurchased, "订阅回调 onBillingSubscribePurchased:"),
        ["onBillingIapPurchased"] = Report(ChannelRawMsg.BillingIapPurchased, "内购回调 onBillingIapPurchased:"),
    };

    /// <summary>
    /// Stays null on a channel other than the base one, which keeps the polling in OnUpdate off.
    /// </summary>
    private BindableValue<NetworkReachability>? networkState;

    public string Define { get; private set; } = "";

    public void InitCallBack(string define)
    {
        Define = define;
        if (define == ChannelDefine.Base)
            networkState = new BindableValue<NetworkReachability>(DeviceFacts.Instance.Reachability, OnNetworkChanged);
    }

    /// <summary>Dispatches a report. Only logs it if its name is unknown or its text cannot be read.</summary>
    public void Receive(string name, string? argument = "")
    {
        // A null argument is read as empty text. The text "yes" for a bool, or 99999999999 for an
        // int, ends in the log entry below. Exceptions of other kinds go on to the caller.
        try
        {
            if (Reports.TryGetValue(name, out var report))
                report(argument ?? "");
            else
                LogUtil.LogWarning(Tag + "Unknown: " + name);
        }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentException)
        {
            LogUtil.LogError($"{Tag}{name}: '{argument}' cannot be read");
        }
    }

    protected override void OnUpdate()
    {
        if (networkState != null && Run.Clock.Frame % FramesPerLook == 0)
            networkState.Value = DeviceFacts.Instance.Reachability;
    }

    /// <summary>
    /// For messages without a value: the text of the report is dropped and does not appear in the
    /// log either.
    /// </summary>
    private static Action<string> Report(Msg msg, string label) => _ =>
    {
        LogUtil.Log(Tag + label);
        ChannelDispatcher.Instance.Dispatch(msg);
    };

    private static Action<string> Report(Msg<string> msg, string label) => Report(msg, label, static text => text);

    /// <summary>Creates the handler of a report. An empty label logs nothing.</summary>
    private static Action<string> Report<P>(Msg<P> msg, string label, Func<string, P> read) => text =>
    {
        // Reading comes first, so a text that cannot be read is neither logged as received nor
        // dispatched.
        var value = read(text);
        if (label.Length > 0)
            LogUtil.Log(Tag + label + value);
        ChannelDispatcher.Instance.Dispatch(msg, value);
    };

    /// <summary>
    /// Every state but NotReachable counts as connected. The change is passed on as text, so it
    /// takes the same path as a native report.
    /// </summary>
    private void OnNetworkChanged(NetworkReachability before, NetworkReachability now) =>
        Receive("networkStatusChanged", now == NetworkReachability.NotReachable ? "false" : "true");

    private static void ReceiveNetwork(bool isConnected)
    {
        LogUtil.Log(Tag + "响应网络连接状态变化:" + (isConnected ? "已连接" : "已断开"));
        var msg = isConnected ? ChannelRawMsg.NetworkConnected : ChannelRawMsg.NetworkDisconnected;
        // The text of the report picks the message, while the value sent with it is read anew from
        // NetConfig.
        ChannelDispatcher.Instance.Dispatch(msg, NetConfig.IsNetworkAvailable);
    }
}
