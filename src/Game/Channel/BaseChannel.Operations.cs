/*
 * Defines what the game can ask of the platform. An operation typically hands its native name, log
 * label, arguments and desktop answer to Do, Ask or Leave. The base versions run the answer at
 * once, while AndroidChannel calls native code by that name and ignores the answer. So the names
 * must match the native side letter for letter, and the numbers in a label follow the arguments,
 * with the result of Ask last. Desktop logins, ads and shares report through CallBack.Receive, the
 * same entry that takes native reports.
 */
using System.Security.Cryptography;
using System.Text.Json;

namespace Quillmoor;

public partial class BaseChannel
{
    /// <summary>
    /// A path without a host, which OpenAddress completes with the host of the game server.
    /// </summary>
    private const string StorePage = "/store.html";
    private const string TestMobile = "10000000000";
    private const string AidKey = "Channel_newAidTest";
    /// <summary>
    /// Number of hex digits in a key that MakeAid creates.
    /// </summary>
    private const int AidLength = 32;

    /// <summary>
    /// Desktop state of the video ads: SetAdLimitConfig sets its limits, IsPreLoadVideoAdSuccess
    /// asks it and ShowVideoAd takes from it. On AndroidChannel the limits are not set and nothing
    /// is taken, as both happen in answers.
    /// </summary>
    private readonly VideoStock videos = new();

    private static AppConst Settings => AppConst.Instance;

    private static IGameHost Host => GameRun.Current.Host;

    // Device and build

    /// <summary>Returns the language code that the tables use: the old code for Indonesian, and a country for simplified Chinese and Hindi.</summary>
    public string? GetLang() => Ask("lang", "", Host.Language.Split('_', '-') switch
    {
        [""] => Settings.DefaultLanguage,
        ["id", .. var region] => string.Join('_', ["in", .. region]),
        ["zh", "Hans", ..] or ["zh", "SG"] => "zh_CN",
        ["hi"] => "hi_IN",
        _ => Host.Language,
    });

    public string? GetDevFac() => Ask("dev_fac", "", "dell");

    /// <summary>
    /// AndroidChannel picks the cipher for stored texts by this number.
    /// </summary>
    public int GetSdkInt() => Ask("sdk_int", "", 26);

    public string? GetDevModel() => Ask("dev_model", "", "alien");

    public bool IsRoot() => Ask("isRoot", "", false);

    public bool IsProxy() => Ask("isProxy", "", true);

    public bool IsVPN() => Ask("isVPN", "", true);

    /// <summary>Returns the package name of the released game, even in a debug build.</summary>
    public string? GetPackageName()
    {
        var name = Ask("pg", "", Settings.PackageName);
        // A name that ends in ".dev" is replaced by the one from AppIdentity. Null stays null.
        return name?.EndsWith(".dev", StringComparison.Ordinal) == true ? AppIdentity.Instance.PackageName : name;
    }

    public int GetVerCode() => Ask("ver_code", "", Settings.VersionCode);

    public string? GetVer() => Ask("ver", "", Settings.VersionName);

    public string? GetOsVer() => Ask("os_ver", "", "");

    public string? GetChannel() => Ask("channel", "", "");

    public string? GetImsi() => Ask("imsi", "", "");

    /// <summary>
    /// MakeAid is passed as a function, so a key is made and stored only when the desktop answer is
    /// needed.
    /// </summary>
    public string? GetAid() => Ask("aid", "", MakeAid);

    /// <summary>
    /// On the desktop this is the same key as that of GetAid.
    /// </summary>
    public string? GetUmid() => Ask("umid", "", MakeAid);

    public string? GetIdfa() => Ask("idfa", "", "");

    public string? GetIds() => Ask("ids", "", "");

    public string? GetHash() => Ask("hash", "", "");

    /// <summary>
    /// Channel.Init chooses the server environment by this answer, and turns the log file on or off
    /// with it.
    /// </summary>
    public bool IsDebug() => Ask("debug", "", Settings.IsDebug);

    /// <summary>
    /// The platform answers with a number, so the question is asked as int and then cast. On
    /// AndroidChannel a failed call gives the enum value 0.
    /// </summary>
    public virtual AppBuildType GetBuildType() => (AppBuildType)Ask("buildType", "", (int)Settings.BuildType);

    public string? GetNetwork() => Ask("network", "", "wifi");

    /// <summary>
    /// The reachability is read before Ask is called, so it is read even when native code gives the
    /// answer.
    /// </summary>
    public bool IsNetworkAvailable() =>
        Ask("isNetworkAvailable", "", DeviceFacts.Instance.IsNetworkReachable);

    public string? GetAppName() => Ask("getAppName", "getAppName: {0}", AppIdentity.Instance.ProductName);

    public void DirectorInitSuccess() => Do("directorInitSuccess", "通知客户端场景已经初始化", null);

    public void HideSplashPage() => Do("hideSplashPage", "隐藏闪屏", null);

    /// <summary>
    /// The desktop answer takes neither the duration nor the amplitude; those only reach the log
    /// and the native call.
    /// </summary>
    public void Vibrate(long milliseconds, int amplitude) => Do("vibrate", "", VibrateUtil.DefaultVibrate, milliseconds, amplitude);

    public void VibrateCancel() => Do("virateCancel", "取消震动", null);

    public void ReportError(string text) => Do("reportError", "", null, text);

    // Encryption of stored texts

    public virtual string? EncryptedString(string name, string text, string key) => JsonEncryptUtil.EncryptText(text);

    public virtual string? DecryptedString(string name, string text, string key) => JsonEncryptUtil.DecryptText(text);

    // Accounts

    public string? GetCountry() => Ask("getCountry", "getCountry {0}", "test");

    public string? GetFirebaseToken() => Ask("getFirebaseToken", "获取FirebaseToken", "testfirebaseToken");

    public bool IsFirebaseLogin() => Ask("firebaseIsLogin", "验证是否登入firebase", true);

    public void FirebaseSignOut() => Do("firebaseSignOut", "登出firebase", null);

    public string? GetAdWords() => Ask("getAdWords", "获取AdWords (安装来源)", "");

    public void ClearAdWords() => Do("clearAdWords", "清除AdWords (安装来源)", null);

    /// <summary>
    /// On the desktop the check succeeds at once and reports the fixed test number, whatever the
    /// token is.
    /// </summary>
    public void AccountKitTokenCheck(string token) =>
        Do("accountKitTokenCheck", "验证手机号", () => CallBack.Receive("onAccountKitMobile", TestMobile), token);

    public void FacebookLogin() => Do("facebookLogin", "登入facebook", () => AnswerLogin("facebook"));

    public void GoogleLogin() => Do("googleLogin", "登入google", () => AnswerLogin("google"));

    public void SendUID(string uid) => Do("sendUID", "发送UID", null, uid);

    // Clipboard, sharing, web pages

    public void Feedback(string mailBox) => Leave("feedback", "邮箱反馈 (只传邮箱){0}", () => Toast("Thank you for your feedback!"), mailBox);

    /// <summary>
    /// The hint is shown by the desktop answer only. Native code receives it as the second
    /// argument.
    /// </summary>
    public void Copy(string text, string hint) => Do("copy", "拷贝到剪切板 copy:{0} hint：{1}", () =>
    {
        Host.Clipboard = text;
        Toast(hint);
    }, text, hint);

    public void Share(string json) => Leave("share", "分享 jsonShareContent:{0}", () =>
    {
        // A share without text copies nothing, yet success is still reported below.
        if (TextToShare(json) is { Length: > 0 } text)
            Copy(text, "The invitation is copied. Send it to a friend!");
        CallBack.Receive("shareSuccess", "true");
    }, json);

    public void Toast(string text) => Do("toast", "消息框:{0}", () => AppFacade.ShowTips(text), text);

    public virtual void OpenOwnStorePage() => OpenAppInGooglePlayByPg(GetPackageName() ?? "");

    public void OpenAppInGooglePlay() => Leave("openAppInGooglePlay", "跳转商店App界面", () => OpenAddress(StorePage));

    public void UpdateApp(string json) => Leave("updateApp", "跳转到GooglePlay更新App json:{0}", () => OpenAddress(StorePage), json);

    /// <summary>
    /// The desktop opens the same store page for every package name. The name serves the log and
    /// the native call, and lets Leave tell two packages apart when clicks follow quickly.
    /// </summary>
    public void OpenAppInGooglePlayByPg(string pg) => Leave("openAppInGooglePlayByPg", "跳转Google Play商店 pg:{0}", () => OpenAddress(StorePage), pg);

    public void OpenWebPage(string url) => Leave("openWebPage", "跳转网页 url:{0}", () => OpenAddress(url), url);

    public void OpenApp(string pg) => Do("openApp", "打开应用 pg:{0}", null, pg);

    // Ads: a video gives its reward at once, an interstitial closes at once

    public void SetAdConfig(string? json) => SetConfig("setAdConfig", "设置广告配置 ", "adsConfig:{0}", json);

    /// <summary>
    /// The limits reach the video stock only if the text is not empty, since SetConfig ends early
    /// otherwise.
    /// </summary>
    public void SetAdLimitConfig(string? json) => SetConfig("setAdLimitConfig", "设置广告限制配置 ", "adLimitJson:{0}", json, videos.SetLimits);

    public void SetInterstitialAdInterval(int interval) => Do("setIntstitlAdInterval", "设置插屏时间间隔 timeInterval:{0}", null, interval);

    public void PreLoadInterstitialAd(string placementKey) => Do("preLoadInterstitialAd", "缓存插屏广告 placementKey:{0}", null, placementKey);

    public bool IsPreLoadInterstitialAd(string placementKey) =>
        Ask("isPreLoadIntersititialAd", "是否缓存插屏广告完成 placementKey:{0} isPreLoad:{1}", Settings.InterstitialReady, placementKey);

    /// <summary>
    /// On the desktop the close is reported before this method returns, so a caller must set up
    /// what it needs for the close before it calls.
    /// </summary>
    public void ShowInterstitialAd(string placementKey) =>
        Do("showInterstitialAd", "显示插屏广告 placementKey:{0}", () => CallBack.Receive("onInterstitialAdClose", placementKey), placementKey);

    public void PreLoadVideoAd(string placementKey) => Do("preLoadVideoAd", "缓存视频广告 placementKey:{0}", null, placementKey);

    /// <summary>
    /// On the desktop both must hold: the setting says that videos are ready, and the stock has one
    /// for this placement.
    /// </summary>
    public bool IsPreLoadVideoAdSuccess(string placementKey) =>
        Ask("isPreLoadVideoAdSuccess", "视频广告是否缓存成功 placementKey:{0} {1}", Settings.VideoReady && videos.IsReady(placementKey), placementKey);

    public void ShowVideoAd(string placementKey, int viewId = 0) =>
        Do("showVideoAd", "展示视频广告 placementKey:{0}", () =>
        {
            // The video is taken before the reward is reported, so a listener that asks whether
            // another one is ready sees the stock after the take.
            videos.Take(placementKey);
            CallBack.Receive("onVideoAdRewarded", placementKey);
        }, placementKey);

    public void ShowBannerAdView() => Do("showBannerAdView", "显示底部横幅广告", null);

    public void HideBannerAdView() => Do("hideBannerAdView", "隐藏底部横幅广告", null);

    public void ShowCenterBannerAd() => Do("showCenterBannerAd", "显示中部横幅广告", null);

    public void HideCenterBannerAd() => Do("hideCenterBannerAd", "隐藏中部横幅广告", null);

    public void OpenFyber() => Do("openFyber", "打开Fyber积分墙", null);

    public void OpenIronsource() => Do("openIronsource", "打开Ironsource积分墙", null);

    public void OpenTayjor() => Do("openTayjor", "打开Tayjor积分墙", null);

    // Analytics

    public void OnEvent(string key) => Do("onEvent", "友盟不带参数统计 key:{0}", null, key);

    public void OnEventParam(string key, string value) => Do("onEventParam", "友盟带参数统计 key:{0} value:{1}", null, key, value);

    /// <summary>
    /// Turning log off empties the label, which only silences the log. The event is still sent.
    /// </summary>
    public void OnEventValue(string key, int value, bool log = true) =>
        Do("onEventValue", log ? "友盟时长统计 key:{0} value:{1}" : "", null, key, value);

    public void OnProfileSignIn(string id) => Do("onProfileSignIn", "统计玩家登录 id:{0}", null, id);

    public void SetPlayerLevel(int level) => Do("setPlayerLevel", "统计玩家等级 level:{0}", null, level);

    public void StartLevel(string level) => Do("startLevel", "统计开始关卡 level:{0}", null, level);

    public void FinishLevel(string level) => Do("finishLevel", "统计关卡通关成功 level:{0}", null, level);

    public void FailLevel(string level) => Do("failLevel", "统计关卡通关失败 level:{0}", null, level);

    public void OnFBEvent(string key) => Do("onFBEvent", "FB统计 key:{0}", null, key);

    public void OnFBEvent(string key, double value) => Do("onFBEvent", "FB统计 key:{0} value:{1}", null, key, value);

    public void OnFBEvent(string key, string value) => Do("onFBEvent", "FB统计 key:{0} value:{1}", null, key, value);

    /// <summary>
    /// The onFBEvent overloads share one native name, so only the number and types of the arguments
    /// tell them apart in the call.
    /// </summary>
    public void OnFBEvent(string key, double valueToSum, string parametersJson) =>
        Do("onFBEvent", "FB统计 key:{0} valueToSum:{1}parametersJson:{2}", null, key, valueToSum, parametersJson);

    public void OnAppsFlyerEvent(string key, string value) => Do("onAppsFlyerEvent", "appsFlyer 应用内事件:{0} {1}", null, key, value);

    public void SetTrackEventTokenMap(string json) => Do("setTrackEventTokenMap", "", null, json);

    public void TrackEventByEventKey(string key) => Do("trackEventByEventKey", "", null, key);

    // Store

    public void ClickInAppBtn(string skuId) => Do("clickInAppBtn", "点击内购按钮 skuId:{0}", null, skuId);

    public void ClickSubscribeBtn(string skuId) => Do("clickSubscribeBtn", "点击订阅按钮 skuId:{0}", null, skuId);

    public void QueryPurchaseHistory() => Do("queryPurchaseHistory", "查询订阅购买历史", null);

    /// <summary>
    /// Native code receives the details as one JSON text.
    /// </summary>
    public void QueryBillingProductDetails(ProductDetailsData details) =>
        Do("queryBillingProductDetails", "登录后查询商品属性", null, JsonUtil.ToJson(details));

    public void QueryBillingPurchaseHistory() => Do("queryBillingPurchaseHistory", "查询订阅购买历史", null);

    public bool IsBillingInitSuccess() => Ask("isBillingInitSuccess", "内购/订阅是否初始化状态: {0}", true);

    public string? GetBillingProductPrice(string productId) =>
        Ask("getBillingProductPrice", "获取现在的购买价格: productID:{0} price:{1}", "US $0", productId);

    public string? GetBillingProductOriginalPrice(string productId) =>
        Ask("getBillingProductOriginalPrice", "获取原来的购买价格: productID:{0} price:{1}", "US $0", productId);

    public void LaunchBillingFlow(string productId) => Do("launchBillingFlow", "调起IAP: productID:{0}", null, productId);

    private void SetConfig(string method, string label, string filled, string? json, Action<string>? answer = null)
    {
        // A null or empty config only leaves a log line; neither the native call nor the desktop
        // answer runs.
        if (string.IsNullOrEmpty(json))
            Log(label + "配置为空", []);
        else
            Do(method, label + filled, () => answer?.Invoke(json), json);
    }

    /// <summary>Returns the text of a share record, or the whole argument if it is not JSON.</summary>
    private static string? TextToShare(string json)
    {
        try
        {
            // A plain text such as "Join me" is not JSON, so it lands in the catch and is returned
            // whole. A record without a text gives null, and Share then copies nothing.
            return JsonUtil.FromJson<ShareContentData>(json)?.more;
        }
        catch (JsonException)
        {
            return json;
        }
    }

    /// <summary>
    /// Builds the same test user for each login and changes only the type. The record travels as
    /// JSON because a report carries a single text.
    /// </summary>
    private void AnswerLogin(string type) => CallBack.Receive("onLoginBindToken", JsonUtil.ToJson(new FirebaseUserInfo
    {
        isSuccess = true,
        type = type,
        id = "TestID",
        nick = "Test Player",
        sex = "2",
        mobile = TestMobile,
        email = "me@play.example",
        firebase_token = "testfirebase_token",
    }));

    /// <summary>Returns the secret key of this installation, which opens the player's account. It is random, so that nobody can guess it.</summary>
    private static string MakeAid()
    {
        // Must run before the read, so that a key it removes is not returned as the stored one.
        EarlierVersions.RemoveShortKey(AidKey, AidLength);
        if (PrefsUtil.ReadString(AidKey) is { Length: > 0 } stored)
            return stored;
        // Prefers the key in the saved user file, so that a player who has one keeps it, and
        // otherwise makes 32 random hex digits. Storing the result lets later calls return the
        // same key.
        var made = LocalFile.Read<UserInfo>(LocalPaths.User)?.Aid ?? RandomNumberGenerator.GetHexString(AidLength, lowercase: true);
        GameRun.Current.Settings.SetText(AidKey, made);
        return made;
    }

    /// <summary>Opens only web addresses. Some come from the server, and the system would also open files and programs.</summary>
    private void OpenAddress(string address)
    {
        // A path without a host is a page of the game server.
        var connected = WSNetMgr.Instance.CurrentUrl is { Length: > 0 } url ? url : AppIdentity.Instance.ServerAddresses.FirstOrDefault();
        // A path such as /store.html is joined to the host and port of the server, with https if
        // the server uses wss and http otherwise. If the address is not a path, or the server's
        // address cannot be parsed, the text must be absolute by itself.
        var isAddress = address.StartsWith('/') && Uri.TryCreate(connected, UriKind.Absolute, out var server)
            ? Uri.TryCreate(new Uri((server.Scheme == Uri.UriSchemeWss ? "https://" : "http://") + server.Authority), address, out var uri)
            : Uri.TryCreate(address, UriKind.Absolute, out uri);
        // The address is read from uri only after parsing succeeded, so uri is not null there. If
        // the host cannot open the page, the player gets the address on the clipboard instead.
        if (!isAddress || !Network.IsWebAddress(uri!.AbsoluteUri))
            LogUtil.LogWarning("[Channel]Not a web address: " + address);
        else if (!Host.OpenAddress(uri.AbsoluteUri))
            Copy(uri.AbsoluteUri, "The page cannot be opened here. Its address is copied!");
    }
}
