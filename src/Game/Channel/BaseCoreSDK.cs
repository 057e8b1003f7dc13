/*
 * Turns revenue and player events into calls of Report, the method that a subclass overrides to
 * send them on. Each event passes its name, a log label and its arguments, in the order that the
 * numbers in the label use. Init must run before Root and CallBack can be used.
 */
namespace Quillmoor;

/// <summary>Reports revenue and player events. This base class only logs them.</summary>
public class BaseCoreSDK : ISDKDefine
{
    public string Define { get; protected set; } = "";

    public SceneObject Root { get; private set; } = null!;

    public CoreSDKCallBackApi CallBack { get; private set; } = null!;

    protected virtual string Tag => "[BaseCoreSDK]";

    public void Init(SceneObject root)
    {
        SetChannelDefine();
        // Runs before Root and CallBack are set, so an override cannot use them.
        InitNative();
        Root = root;
        CallBack = root.Add<CoreSDKCallBackApi>();
        CallBack.Define = Define;
    }

    public void OnLoginSuccess(string uid, string url) => Report("onLoginSuccess", "", uid, url);

    /// <summary>
    /// The label has no {2}, so the id goes to Report but not into the log text.
    /// </summary>
    public void LogAd(string sdk, string type, string id, string name, string eventName, double revenue) =>
        Report("logAd", " sdk:{0} type:{1} name:{3} eventname:{4} revenue:{5}", sdk, type, id, name, eventName, revenue);

    public void LogUserEvent(string eventName, int times) => Report("logUserEvent", " e:{0} times:{1}", eventName, times);

    public void LogUserStatus(string name, string value) => Report("logUserStatus", " name:{0} value:{1}", name, value);

    public void LogNormal(string name, string value) => Report("logNormal", " name:{0} value:{1}", name, value);

    public void LogNormalForJson(string name, string mapJsonStr) =>
        Report("logNormalForJson", " name:{0} mapJsonStr:{1}", name, mapJsonStr);

    protected virtual void SetChannelDefine() => Define = ChannelDefine.Base;

    protected virtual void InitNative() { }

    /// <summary>
    /// The method name stands before the label, so an empty label still logs the name:
    /// onLoginSuccess appears without uid and url.
    /// </summary>
    protected virtual void Report(string method, string label, params object?[] args) => LogUtil.LogFormat(Tag + method + label, args);
}

/// <summary>Receives callbacks of the core SDK. A desktop has none.</summary>
public sealed class CoreSDKCallBackApi : Component
{
    public string Define { get; internal set; } = "";
}
