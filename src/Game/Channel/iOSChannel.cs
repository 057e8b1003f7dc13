namespace Quillmoor;

/// <summary>
/// Asks the functions of an iPhone's program for what they offer; all else is answered as on a desktop. A function that fails is the
/// caller's.
/// </summary>
public sealed class iOSChannel : BaseChannel
{
    /// <summary>The operations with a function of their own, and their labels where they differ.</summary>
    private static readonly Dictionary<string, string?> Labels = new()
    {
        ["lang"] = null, ["dev_fac"] = null, ["sdk_int"] = null, ["dev_model"] = null, ["isRoot"] = null, ["isProxy"] = null, ["isVPN"] = null,
        ["pg"] = null, ["ver_code"] = null, ["ver"] = null, ["os_ver"] = null, ["channel"] = null, ["aid"] = null, ["umid"] = null,
        ["idfa"] = null, ["ids"] = null, ["debug"] = null, ["buildType"] = null, ["network"] = null, ["isNetworkAvailable"] = null,
        ["sendUID"] = "发送UID: {0}", ["directorInitSuccess"] = null, ["getAppName"] = null, ["hideSplashPage"] = null, ["feedback"] = "feedback",
        ["toast"] = "toast", ["rate"] = null, ["updateApp"] = "updateApp", ["preLoadInterstitialAd"] = null, ["isPreLoadIntersititialAd"] = null,
        ["showInterstitialAd"] = null, ["preLoadVideoAd"] = null, ["isPreLoadVideoAdSuccess"] = "视频广告是否缓存成功 placementKey: {0} {1}",
        ["showVideoAd"] = null, ["showBannerAdView"] = null, ["hideBannerAdView"] = null, ["showCenterBannerAd"] = null, ["hideCenterBannerAd"] = null,
        ["onEvent"] = null, ["onEventParam"] = null, ["onEventValue"] = null, ["onProfileSignIn"] = "onProfileSignIn",
    };

    protected override string Tag => "[iOSChannel]";

    public override void OpenOwnStorePage() => Do("rate", "跳转商店App界面", null);

    protected override void SetChannelDefine() => Define = ChannelDefine.iOS;

    protected override void Do(string method, string label, Action? answer, params object?[] args)
    {
        if (!Labels.TryGetValue(method, out var own))
        {
            base.Do(method, label, answer, args);
            return;
        }
        Log(own ?? label, args);
        iOSChannelApi.Call(method switch
        {
            "showCenterBannerAd" or "hideCenterBannerAd" => method + "View",
            _ => method,
        }, method == "showVideoAd" ? [.. args, 0] : args);
    }

    protected override T? Ask<T>(string method, string label, Func<T> answer, params object?[] args) where T : default
    {
        if (!Labels.TryGetValue(method, out var own))
            return base.Ask(method, label, answer, args);
        var given = iOSChannelApi.Call(method, args) is T known ? known : default;
        Log(own ?? label, [.. args, given]);
        return given;
    }
}

/// <summary>The functions that an iPhone's program offers to the channel.</summary>
public static class iOSChannelApi
{
    public static object? Call(string method, params object?[] args) =>
        (INativeLayer.Current ?? throw new NotImplementedException(method)).Call(nameof(iOSChannelApi), method, args);
}
