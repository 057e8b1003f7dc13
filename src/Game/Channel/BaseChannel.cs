namespace Quillmoor;

/// <summary>
/// The way to the platform's layer for accounts, ads, analytics, store and device facts. This one needs no such layer: it answers at once,
/// so that the whole game runs on a desktop. Its operations are rows of native name, log text and desktop answer.
/// </summary>
public partial class BaseChannel : ISDKDefine, IChannel
{
    private string? langCode;
    private string leftBy = "";
    private double leftAt;

    public string Define { get; protected set; } = "";

    public SceneObject Root { get; private set; } = null!;

    /// <summary>What the layer below reports arrives here.</summary>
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

    /// <summary>Calls the phone's own code by name; there is none on a desktop.</summary>
    public virtual void CallVoidApi(string method, params object?[] args) { }

    protected virtual void SetChannelDefine() => Define = ChannelDefine.Base;

    protected virtual void InitNative() { }

    /// <summary>Does something and has no result. The label is filled with the arguments; an empty one logs nothing.</summary>
    protected virtual void Do(string method, string label, Action? answer, params object?[] args)
    {
        Log(label, args);
        answer?.Invoke();
    }

    /// <summary>The same for what leads out of the game, such as a page or a message to friends: a double click does it once.</summary>
    protected void Leave(string method, string label, Action? answer, params object?[] args)
    {
        var (way, now) = (method + string.Concat(args), GameRun.Current.Clock.RealTime);
        if (way == leftBy && now - leftAt < UIEvent.DoubleClickSeconds)
            return;
        (leftBy, leftAt) = (way, now);
        Do(method, label, answer, args);
    }

    /// <summary>Asks for something. A label that shows the answer has it behind the arguments.</summary>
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
