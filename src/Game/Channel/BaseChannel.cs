namespace Quillmoor;

/// <summary>
/// Access to the platform: accounts, ads, analytics, store and device facts. This base class needs no native code and never waits, so that
/// the whole game runs on a desktop. Each operation has a native name, a log text and a result for the desktop.
/// </summary>
public partial class BaseChannel : ISDKDefine, IChannel
{
    private string? langCode;
    private string leftBy = "";
    private double leftAt;

    public string Define { get; protected set; } = "";

    public SceneObject Root { get; private set; } = null!;

    /// <summary>Receives the reports of the native code.</summary>
    public ChannelCallBackApi CallBack { get; private set; } = null!;

    protected virtual string Tag => "[BaseChannel]";

    public void Init(SceneObject root)
    {
        SetChannelDefine();
        InitNative();
        Root = root;
        CallBack = root.Add<ChannelCallBackApi>();
        CallBack.InitCallBack(Define);
    }

    public string? GetLangCode()
    {
        if (langCode != null || GetLang() is not { } language)
            return langCode;
        langCode = language.Replace('-', '_');
        var cut = langCode.IndexOf('_');
        return langCode = cut > 0 ? langCode[..cut] : langCode;
    }

    /// <summary>Calls a native function by name. Does nothing on a desktop.</summary>
    public virtual void CallVoidApi(string method, params object?[] args) { }

    protected virtual void SetChannelDefine() => Define = ChannelDefine.Base;

    protected virtual void InitNative() { }

    /// <summary>Runs an operation without a result. The label is a format string for the log. An empty label logs nothing.</summary>
    protected virtual void Do(string method, string label, Action? answer, params object?[] args)
    {
        Log(label, args);
        answer?.Invoke();
    }

    /// <summary>Runs an operation that leaves the game, such as opening a web page. A double click runs it once.</summary>
    protected void Leave(string method, string label, Action? answer, params object?[] args)
    {
        var (way, now) = (method + string.Concat(args), GameRun.Current.Clock.RealTime);
        if (way == leftBy && now - leftAt < UIEvent.DoubleClickSeconds)
            return;
        (leftBy, leftAt) = (way, now);
        Do(method, label, answer, args);
    }

    /// <summary>Runs an operation with a result. In the label, the result follows the arguments.</summary>
    protected virtual T? Ask<T>(string method, string label, Func<T> answer, params object?[] args)
    {
        var given = answer();
        Log(label, [.. args, given]);
        return given;
    }

    private T? Ask<T>(string method, string label, T answer, params object?[] args) => Ask(method, label, () => answer, args);

    protected void Log(string label, object?[] args)
    {
        if (label.Length > 0)
            LogUtil.LogFormat(Tag + label, args);
    }
}
