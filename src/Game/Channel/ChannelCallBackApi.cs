namespace Quillmoor;

/// <summary>Takes what the platform's layer reports, by name with one text, and hands it on as a message.</summary>
public sealed class ChannelCallBackApi : Component
{
    private const string Tag = "[ChannelCB]";
    private const int FramesPerLook = 15;

    private static readonly Func<string, object?> AsText = static text => text;
    private static readonly Func<string, object?> AsFlag = static text => bool.Parse(text);
    private static readonly Func<string, object?> AsNumber = static text => int.Parse(text, CultureInfo.InvariantCulture);
    private static readonly Func<string, object?> AsNothing = static _ => null;

    // A row without a message is only logged, one without a label only sent.
    private static readonly Dictionary<string, (uint Msg, string Label, Func<string, object?> Read)> Rows = new()
    {
        ["onSdkChannel"] = (ChannelRawMsg.SdkChannel, "响应SDK渠道回调 sdkChannel: ", AsText),
        ["onAccountKitMobile"] = (ChannelRawMsg.AccountKitMobile, "响应验证手机号 mobile: ", AsText),
        ["onLoginBindToken"] = (ChannelRawMsg.LoginBindToken, "响应登入后绑定Token info: ", AsText),
        ["onAndroidLifecycleListener"] = (0, "", AsNothing),
        ["shareSuccess"] = (ChannelRawMsg.ShareSuccess, "响应是否分享成功 isSuccess:", AsFlag),
        ["onFirebaseToken"] = (0, "响应FirebaseToken s:", AsText),
        ["updatePersonInfo"] = (0, "响应更新用户信息 s:", AsText),
        ["updateAppLists"] = (0, "响应更新应用列表 s:", AsText),
        ["sendAdwords"] = (ChannelRawMsg.SendAdwords, "响应发送Adwords", AsNothing),
        ["onInterstitialAdLoadStart"] = (ChannelRawMsg.InterstitialAdLoadStart, "响应插屏广告开始加载 sdk:", AsText),
        ["onInterstitialAdLoaded"] = (ChannelRawMsg.InterstitialAdLoaded, "响应插屏广告开始成功 sdk:", AsText),
        ["onInterstitialAdFailedToLoad"] = (ChannelRawMsg.InterstitialAdFailedToLoad, "响应插屏广告加载失败 sdk:", AsText),
        ["onInterstitialAdOpen"] = (ChannelRawMsg.InterstitialAdOpen, "响应插屏广告展示 sdk:", AsText),
        ["onInterstitialAdClick"] = (ChannelRawMsg.InterstitialAdClick, "响应插屏广告点击 sdk:", AsText),
        ["onInterstitialAdClose"] = (ChannelRawMsg.InterstitialAdClose, "响应插屏广告结束 sdk:", AsText),
        ["onVideoAdLoadStart"] = (ChannelRawMsg.VideoAdLoadStart, "响应视频广告开始加载 sdk:", AsText),
        ["onVideoAdLoaded"] = (ChannelRawMsg.VideoAdLoaded, "响应视频广告加载成功 sdk:", AsText),
        ["onVideoAdFaiToLoaded"] = (ChannelRawMsg.VideoAdFailedToLoad, "响应视频广告加载失败 sdk:", AsText),
        ["onVideoAdOpen"] = (ChannelRawMsg.VideoAdOpen, "响应开始播放视频广告 sdk:", AsText),
        ["onVideoAdClick"] = (ChannelRawMsg.VideoAdClick, "响应点击了视频广告 sdk:", AsText),
        ["onVideoAdRewarded"] = (ChannelRawMsg.VideoAdRewarded, "响应视频广告看完得到奖励 sdk:", AsText),
        ["onVideoAdClosed"] = (ChannelRawMsg.VideoAdClosed, "响应视频广告关闭 sdk:", AsText),
        ["onAdEvent"] = (ChannelRawMsg.AdEvent, "", AsText),
        ["onHandlePurchase"] = (ChannelRawMsg.HandlePurchase, "订阅回调 onHandlePurchase originalJson:", AsText),
        ["onBillingPurchasesResult"] = (ChannelRawMsg.BillingPurchasesResult, "IAP结果回调 onBillingPurchasesResult:", AsNumber),
        ["onBillingSubscribePurchased"] = (ChannelRawMsg.BillingSubscribePurchased, "订阅回调 onBillingSubscribePurchased:", AsText),
        ["onBillingIapPurchased"] = (ChannelRawMsg.BillingIapPurchased, "内购回调 onBillingIapPurchased:", AsText),
    };

    private BindableValue<NetworkReachability>? networkState;

    public string Define { get; private set; } = "";

    public void InitCallBack(string define)
    {
        Define = define;
        if (define == ChannelDefine.Base)
            networkState = new BindableValue<NetworkReachability>(DeviceFacts.Instance.Reachability, OnNetworkChanged);
    }

    /// <summary>An unknown name, or a text that is not what the name promises, is logged and sends no message.</summary>
    public void Receive(string name, string argument = "")
    {
        try
        {
            if (name == "networkStatusChanged")
            {
                ReceiveNetwork(bool.Parse(argument));
                return;
            }
            if (!Rows.TryGetValue(name, out var row))
            {
                LogUtil.LogWarning(Tag + "Unknown: " + name);
                return;
            }
            var value = row.Read(argument);
            if (row.Label.Length > 0)
                LogUtil.Log(Tag + row.Label + value);
            if (row.Msg != 0)
                ChannelDispatcher.Instance.Dispatch(row.Msg, value);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            LogUtil.LogError($"{Tag}{name}: '{argument}' cannot be read");
        }
    }

    protected override void OnUpdate()
    {
        if (networkState != null && Run.Clock.Frame % FramesPerLook == 0)
            networkState.Value = DeviceFacts.Instance.Reachability;
    }

    private void OnNetworkChanged(NetworkReachability before, NetworkReachability now) =>
        Receive("networkStatusChanged", now == NetworkReachability.NotReachable ? "false" : "true");

    private static void ReceiveNetwork(bool isConnected)
    {
        LogUtil.Log(Tag + "响应网络连接状态变化:" + (isConnected ? "已连接" : "已断开"));
        var msg = isConnected ? ChannelRawMsg.NetworkConnected : ChannelRawMsg.NetworkDisconnected;
        ChannelDispatcher.Instance.Dispatch(msg, NetConfig.IsNetworkAvailable);
    }
}
