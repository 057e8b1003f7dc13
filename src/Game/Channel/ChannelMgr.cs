/*
 * Carries requests of the game to the current channel or to the game server, and passes platform
 * reports back into the game. Init adds the listeners through a recorder, StartUp creates the
 * video poll, and Dispose removes the listeners and stops the poll. Analytics and sharing go to
 * Bridge, while pushes and the install referrer go over WSNetMgr. Reports arrive on
 * ChannelDispatcher as raw messages and are handled here, or parsed and dispatched again as typed
 * records.
 */
namespace Quillmoor;

/// <summary>Access to the platform's services: analytics, ads, sharing, notifications.</summary>
public sealed partial class ChannelMgr : BaseMgr<ChannelMgr>
{
    private const int DaySeconds = 86400;
    /// <summary>
    /// 15 * 86400 = 1,296,000 seconds, counted from today's midnight.
    /// </summary>
    private const int PushDuration = 15 * DaySeconds;

    private readonly ListenerRecorder listening = new();
    /// <summary>
    /// Start in milliseconds for each running event name; starting a name again overwrites its
    /// start.
    /// </summary>
    private readonly Dictionary<string, double> timedEvents = [];

    private static BaseChannel Bridge => Channel.Current;

    private static LoginModel Login => ModuleMgr.Instance.GetModel<LoginModel>();

    private static double Milliseconds => GameRun.Current.Clock.RealTime * 1000;

    public override void Init()
    {
        base.Init();
        listening.Record(AddListeners);
    }

    public override void StartUp()
    {
        base.StartUp();
        StartVideoPoll();
    }

    public override void Dispose()
    {
        listening.RemoveAll();
        videoPoll?.Stop();
        base.Dispose();
    }

    // Analytics

    public void SendEvent(string name) => Bridge.OnEvent(name);

    /// <summary>Sends an event. The events of new players have the prefix "new_user_".</summary>
    public void SendUserEvent(string name) => SendEvent(Login.isNewPlayer ? "new_user_" + name : name);

    public void SendEventParam(string name, string value) => Bridge.OnEventParam(name, value);

    public void SendEventValue(string name, int value, bool isLogged = true) => Bridge.OnEventValue(name, value, isLogged);

    public void StartTimedEvent(string name) => timedEvents[name] = Milliseconds;

    /// <summary>Sends the milliseconds since the start of the event. Sends nothing if they exceed the limit.</summary>
    public void EndTimedEvent(string name, double limit = uint.MaxValue, bool isLogged = true)
    {
        // Remove clears the start even if nothing is sent, so a second call sends nothing.
        // Starting at 12.5 s and ending at 14 s sends 1500. The default limit of 4,294,967,295
        // exceeds the range of int, so an elapsed 3,000,000,000 is sent as 2,147,483,647.
        if (timedEvents.Remove(name, out var start) && Milliseconds - start is var elapsed and > 0 && elapsed <= limit)
            SendEventValue(name, (int)Math.Min(elapsed, int.MaxValue), isLogged);
    }

    public void CancelTimedEvent(string name) => timedEvents.Remove(name);

    public void SendAppEvent(string name) => Bridge.OnFBEvent(name);

    public void SendAppEvent(string name, double value) => Bridge.OnFBEvent(name, value);

    public void SendAppEvent(string name, string value) => Bridge.OnFBEvent(name, value);

    /// <summary>
    /// The parameters travel as JSON text: FbEvents.LogLevelAchieved("7") passes an object whose
    /// fb_level is "7".
    /// </summary>
    public void SendAppEvent(string name, IReadOnlyDictionary<string, object> parameters) => Bridge.OnFBEvent(name, JsonUtil.ToJson(parameters));

    public void SendAppEvent(string name, double valueToSum, string json) => Bridge.OnFBEvent(name, valueToSum, json);

    public void SendAppEvent(string name, double valueToSum, IReadOnlyDictionary<string, object> parameters) =>
        Bridge.OnFBEvent(name, valueToSum, JsonUtil.ToJson(parameters));

    public void SendAdEvent(string sdk, string type, string extra, string name, string eventName, double revenue)
    {
        // The core SDK gets the full record and must be started, or Current throws. The channel
        // gets only the SDK name, under a joined key: type "video" and eventName "show" give
        // "video_sdk_show".
        CoreSDK.Current.LogAd(sdk, type, extra, name, eventName, revenue);
        var key = type + "_sdk_" + eventName;
        SendEventParam(key, sdk);
        LogUtil.Log($"[ChannelMgr]SendAdEvent:{key} | {sdk}");
    }

    // Sharing

    public void ShareInvite(string code, bool isWhitelist)
    {
        LogUtil.Log($"[ChannelMgr]分享 code:{code} isWhitelist:{isWhitelist}");
        Share(isWhitelist ? AppCommonVOStatic.ShareContentWhiteList : AppCommonVOStatic.ShareContentBlackList, code);
        SendUserEvent(EventNames.share);
    }

    public void SharePayPalTrial()
    {
        // Without login data the code is empty and the share still goes out.
        var code = Login.data?.invite_code ?? "";
        LogUtil.Log($"[ChannelMgr]PayPal体验卡分享 code:{code} ");
        Share(AppCommonVOStatic.ShareContentPayPalTrial, code);
        SendEvent(EventNames.paypaltrial_share);
    }

    // Push notifications, which the server sends

    /// <summary>Schedules a notification for a time of day in some days. An interval above 0 repeats it.</summary>
    public void SendPush(string type, string content, string title, int days, int hours, int minutes, int interval)
    {
        var today = TimeMgr.DateTimeToTimestamp(TimeMgr.Instance.GetNow().Date);
        // Seconds from today's midnight: 1 day, 9 hours and 30 minutes add 86400 + 32400 + 1800 =
        // 120600. A time of today that has already passed is sent as it is.
        var start = (int)today + days * DaySeconds + hours * 3600 + minutes * 60;
        // Zero for end and interval marks a push that does not repeat; a repeating one ends 15
        // days after today's midnight, whatever its start.
        SendPush(nameof(SendPush), type, content, title, start, interval > 0 ? (int)today + PushDuration : 0, interval);
    }

    public void SendOncePush(string type, string content, string title, int hours) =>
        SendPush(nameof(SendOncePush), type, content, title, (int)TimeMgr.Instance.GetLocalTimestamp() + hours * 3600);

    public void SendTestPush(string type, string content, string title, int seconds) =>
        SendPush(nameof(SendTestPush), type, content, title, (int)TimeMgr.Instance.GetLocalTimestamp() + seconds);

    public void ClearPush(List<string>? types)
    {
        // Null sends nothing, while an empty list is still sent.
        if (types == null)
            return;
        WSNetMgr.Instance.Send(new C2S_clear_push { data = new() { types = types } });
        LogUtil.Log("[ChannelMgr]清除推送");
    }

    // Source of the installation

    /// <summary>Reports which advertisement has led to the installation.</summary>
    public void ApplySdkChannel()
    {
        // Read from the preferences, so the value can be reported again in a later session without
        // a new platform report.
        if (PrefsUtil.ReadString(PrefsKeyConst.ChannelMgr_sdkChannel) is { Length: > 0 } channel)
            UserSessionCtrl.SetStatus("sdkChannel", channel);
    }

    public void OnSendAdwords()
    {
        if (Bridge.GetAdWords() is not { Length: > 0 } referrer)
            return;
        WSNetMgr.Instance.Send(new C2S_adwords { data = new() { referrer = referrer } });
        LogUtil.Log("[ChannelMgr]OnSendAdwords adwords:" + referrer);
    }

    /// <summary>Parses the JSON of a platform report and dispatches it as a record.</summary>
    private static void Announce<T>(Msg<string> report, Msg<T> msg) => ChannelDispatcher.Instance.AddListener(report, json =>
    {
        // JSON that parses to null is dropped without a message.
        if (JsonUtil.FromJson<T>(json) is { } record)
            ChannelDispatcher.Instance.Dispatch(msg, record);
    });

    private static void OnPush(S2C_push response) => LogUtil.Log("[ChannelMgr]响应推送回调 msg: " + response.GetRawJson());

    private static void Share(string text, string code)
    {
        // The translated text receives the product name as {0} and the code as {1}. Format throws
        // on a stray brace or a higher index, so each translation must keep to these two.
        text = string.Format(CultureInfo.InvariantCulture, LangueText.Translate(text), AppIdentity.Instance.ProductName, code);
        var links = Login.data?.conf?.share_links;
        Bridge.Share(JsonUtil.ToJson(new ShareContentData { whatsapp = text + LinkTo(links?.whatsapp, code), more = text + LinkTo(links?.more, code) }));
    }

    /// <summary>
    /// The code is appended directly, so the translated start must already end with whatever
    /// separates the two.
    /// </summary>
    private static string LinkTo(string? start, string code) => LangueText.Translate(start ?? "") + code;

    private static void SendPush(string operation, string type, string content, string title, int start, int end = 0, int interval = 0)
    {
        // An empty title and a zero end or interval become null, so SendOncePush leaves the last
        // two null. The title itself must not be null, since its length is read.
        var data = new C2S_push_data
        {
            type = type,
            content = content,
            title = title.Length > 0 ? title : null,
            start = start,
            end = end == 0 ? null : end,
            interval = interval == 0 ? null : interval,
        };
        WSNetMgr.Instance.Send(new C2S_push { data = data });
        LogUtil.Log($"[ChannelMgr]{operation} 推送消息将于：{TimeMgr.FormatTimestampDateTime(start)} 开始推送");
    }

    private void AddListeners()
    {
        var channel = ChannelDispatcher.Instance;
        channel.AddListener(ChannelRawMsg.ReportError, static text => Bridge.ReportError(text));
        channel.AddListener(ChannelRawMsg.SdkChannel, OnSdkChannel);
        channel.AddListener(ChannelRawMsg.SendAdwords, OnSendAdwords);
        channel.AddListener(ChannelRawMsg.InterstitialAdClose, OnInterstitialClosed);
        channel.AddListener(ChannelRawMsg.VideoAdFailedToLoad, OnVideoFailed);
        // Ends the waiting that ShowVideoAd has begun; the callback stays pending until a
        // rewarded, closed or failed report.
        channel.AddListener(ChannelRawMsg.VideoAdOpen, AppFacade.HideWaiting);
        channel.AddListener(ChannelRawMsg.VideoAdRewarded, OnVideoRewarded);
        channel.AddListener(ChannelRawMsg.VideoAdClosed, OnVideoClosed);
        Announce(ChannelRawMsg.LoginBindToken, ChannelMsg.LoginBindToken);
        Announce(ChannelRawMsg.HandlePurchase, ChannelMsg.HandlePurchase);
        Announce(ChannelRawMsg.BillingSubscribePurchased, ChannelMsg.BillingSubscribePurchased);
        Announce(ChannelRawMsg.BillingIapPurchased, ChannelMsg.BillingIapPurchased);
        AppDispatcher.Instance.AddListener(AppMsg.ShowToast, static text => Bridge.Toast(text));
        WSNetDispatcher.Instance.AddListener<S2C_push>(OnPush);
    }

    private void OnSdkChannel(string channel)
    {
        // An empty or organic source, in any letter case, is ignored, so a channel saved earlier
        // stays.
        if (channel.Length == 0 || channel.Equals("organic", StringComparison.OrdinalIgnoreCase))
            return;
        // Saved first, because ApplySdkChannel reads the value back from the preferences.
        PrefsUtil.WriteString(PrefsKeyConst.ChannelMgr_sdkChannel, channel);
        ApplySdkChannel();
    }
}

/// <summary>Texts to share, one for each kind of target.</summary>
public sealed class ShareContentData
{
    /// <summary>
    /// JsonUtil writes this object, so a renamed field changes the JSON given to the channel.
    /// </summary>
    public string? whatsapp;
    public string? more;
}
