/*
 * Routes each channel operation by its method name. Do and Ask look the name up in Functions: a
 * listed one goes through iOSChannelApi to the native layer, any other falls back to the base
 * class with its desktop answer.
 */
namespace Quillmoor;

/// <summary>
/// Forwards operations to the native iOS functions. Operations without such a function behave as on a desktop. An exception of a native function
/// reaches the caller.
/// </summary>
public sealed class iOSChannel : BaseChannel
{
    /// <summary>
    /// Names must match the method argument exactly, including spelling and letter case; a mismatch
    /// silently takes the base path.
    /// </summary>
    private static readonly HashSet<string> Functions =
    [
        "lang", "dev_fac", "sdk_int", "dev_model", "isRoot", "isProxy", "isVPN", "pg", "ver_code", "ver", "os_ver", "channel",
        "aid", "umid", "idfa", "ids", "debug", "buildType", "network", "isNetworkAvailable",
        "sendUID", "directorInitSuccess", "getAppName", "hideSplashPage", "feedback", "toast", "rate", "updateApp",
        "preLoadInterstitialAd", "isPreLoadIntersititialAd", "showInterstitialAd",
        "preLoadVideoAd", "isPreLoadVideoAdSuccess", "showVideoAd",
        "showBannerAdView", "hideBannerAdView", "showCenterBannerAd", "hideCenterBannerAd",
        "onEvent", "onEventParam", "onEventValue", "onProfileSignIn",
    ];

    /// <summary>
    /// Replaces the caller's log label for these methods; others keep the label passed in.
    /// </summary>
    private static readonly Dictionary<string, string> Labels = new()
    {
        ["sendUID"] = "发送UID: {0}",
        ["feedback"] = "feedback",
        ["toast"] = "toast",
        ["updateApp"] = "updateApp",
        ["isPreLoadVideoAdSuccess"] = "视频广告是否缓存成功 placementKey: {0} {1}",
        ["onProfileSignIn"] = "onProfileSignIn",
    };

    protected override string Tag => "[iOSChannel]";

    public override void OpenOwnStorePage() => Leave("rate", "跳转商店App界面", null);

    protected override void SetChannelDefine() => Define = ChannelDefine.iOS;

    protected override void Do(string method, string label, Action? answer, params object?[] args)
    {
        if (!Functions.Contains(method))
        {
            base.Do(method, label, answer, args);
            return;
        }
        Log(Labels.GetValueOrDefault(method, label), args);
        // The native names differ for two banners: "showCenterBannerAd" is called as
        // "showCenterBannerAdView". The native showVideoAd takes a trailing 0 after the caller's
        // arguments. The answer action is not run on this path.
        iOSChannelApi.Call(method switch
        {
            "showCenterBannerAd" or "hideCenterBannerAd" => method + "View",
            _ => method,
        }, method == "showVideoAd" ? [.. args, 0] : args);
    }

    protected override T? Ask<T>(string method, string label, Func<T> answer, params object?[] args) where T : default
    {
        if (!Functions.Contains(method))
            return base.Ask(method, label, answer, args);
        // A null result or one of another type becomes the default, such as false for bool. A
        // boxed number must have exactly the type T, so a long does not match int.
        var given = iOSChannelApi.Call(method, args) is T known ? known : default;
        // The result is appended as the last log argument, which fills {1} in the label of
        // isPreLoadVideoAdSuccess.
        Log(Labels.GetValueOrDefault(method, label), [.. args, given]);
        return given;
    }
}

/// <summary>Native iOS functions of the channel.</summary>
public static class iOSChannelApi
{
    /// <summary>
    /// The class name is sent as the native group, so renaming the class changes the call. Without
    /// a native layer, CallFunction throws NotImplementedException.
    /// </summary>
    public static object? Call(string method, params object?[] args) =>
        INativeLayer.CallFunction(nameof(iOSChannelApi), method, args);
}
