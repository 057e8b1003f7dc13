/*
 * Sends the channel's operations to one Java object, which InitNative finds at the start. Do and
 * Ask replace the base versions: they pass the method name and arguments through CallVoidApi or
 * CallReturnApi to CallNative, which adds the prefix and makes the call. The desktop answers that
 * they are given are not run here. Exceptions of a call stop in CallVoidApi or CallReturnApi, so
 * the game goes on without a result.
 */
namespace Quillmoor;

/// <summary>Forwards each operation to the native Android code. A failed call is logged and returns the default value.</summary>
public class AndroidChannel : BaseChannel
{
    private const string PlayerActivity = "PlayerActivity";
    /// <summary>
    /// Below this SDK number both cipher methods use the base class. GetSdkInt gives 0 after a
    /// failed native call, which also counts as below.
    /// </summary>
    private const int CipherSdk = 23;

    /// <summary>
    /// Log labels by method name, used in place of those that the base operations pass. The empty
    /// text keeps virateCancel out of the log.
    /// </summary>
    private static readonly Dictionary<string, string> Labels = new()
    {
        ["sendUID"] = "发送UID: {0}",
        ["getCountry"] = "getCountry: {0}",
        ["onProfileSignIn"] = "统计玩家登录 id : {0}",
        ["setPlayerLevel"] = "统计玩家等级 level : {0}",
        ["startLevel"] = "统计开始关卡 level : {0}",
        ["finishLevel"] = "统计关卡通关成功 level : {0}",
        ["failLevel"] = "统计关卡通关失败 level : {0}",
        ["virateCancel"] = "",
    };

    private readonly Dictionary<string, string> methodNames = [];
    private string methodPrefix = "";
    private object? javaObject;

    protected override string Tag => "[AndroidChannel]";

    public override AppBuildType GetBuildType() => AppIdentity.Instance.NativeBuildType ? base.GetBuildType() : AppBuildType.Release;

    /// <summary>Uses the game's own cipher on old Android versions, which lack the native one.</summary>
    public override string? EncryptedString(string name, string text, string key) =>
        GetSdkInt() < CipherSdk ? base.EncryptedString(name, text, key) : CallReturnApi<string>("encryptedString", name, text, key);

    /// <summary>
    /// The version test must stay the same as in EncryptedString, or a text would be read with
    /// another cipher than the one that wrote it.
    /// </summary>
    public override string? DecryptedString(string name, string text, string key) =>
        GetSdkInt() < CipherSdk ? base.DecryptedString(name, text, key) : CallReturnApi<string>("decryptedString", name, text, key);

    public override void CallVoidApi(string method, params object?[] args)
    {
        try
        {
            CallNative(method, args);
        }
        catch (Exception fault)
        {
            LogUtil.LogError($"{Tag}CallVoidApi Exception: {fault.Message}");
        }
    }

    public T? CallReturnApi<T>(string method, params object?[] args)
    {
        try
        {
            // An answer of another type also gives the default: a boxed long asked for as int
            // becomes 0, without a log entry.
            return CallNative(method, args) is T answer ? answer : default;
        }
        catch (Exception fault)
        {
            LogUtil.LogError($"{Tag}CallReturnApi Exception: {fault.Message}");
            return default;
        }
    }

    protected override void SetChannelDefine() => Define = ChannelDefine.Android;

    /// <summary>Finds the Java object that receives the calls: the activity of the program, or the instance of another class.</summary>
    protected override void InitNative()
    {
        methodPrefix = AppIdentity.Instance.MethodPrefix;
        // Without a native layer javaObject stays null, and later calls end in a logged error.
        if (INativeLayer.Current is not { } native)
            return;
        try
        {
            FindObject(native, AppConst.Instance.JavaClassName);
        }
        catch (Exception fault)
        {
            LogUtil.LogError($"{Tag}InitNative Exception: {fault.Message}");
        }
    }

    private void FindObject(INativeLayer native, string className)
    {
        if (className.Contains(PlayerActivity, StringComparison.Ordinal))
        {
            javaObject = native.GetStatic(className, "currentActivity");
            return;
        }
        // The field is set before init is called, so the object stays in use even if init throws.
        javaObject = native.GetStatic(className, "Instance");
        if (javaObject != null)
            native.Call(javaObject, "init");
    }

    protected override void Do(string method, string label, Action? answer, params object?[] args)
    {
        Log(Labels.GetValueOrDefault(method, label), args);
        CallVoidApi(method, args);
    }

    protected override T? Ask<T>(string method, string label, Func<T> answer, params object?[] args) where T : default
    {
        label = Labels.GetValueOrDefault(method, label);
        // The placeholder of the result has the number after the last argument: {0} without
        // arguments, {1} with one. Such a label needs the answer and is logged after the call, the
        // others before it.
        var showsAnswer = label.Contains($"{{{args.Length}}}", StringComparison.Ordinal);
        if (!showsAnswer)
            Log(label, args);
        var given = CallReturnApi<T>(method, args);
        if (showsAnswer)
            Log(label, [.. args, given]);
        return given;
    }

    private object? CallNative(string method, object?[] args)
    {
        if (javaObject == null)
            throw new InvalidOperationException("Nothing takes the call " + method);
        // Full names are kept per method, so the prefix must be set before the first call. Prefix
        // "p" and method "copy" give "p_copy".
        if (!methodNames.TryGetValue(method, out var name))
            methodNames[method] = name = $"{methodPrefix}_{method}";
        return INativeLayer.Current!.Call(javaObject, name, args);
    }
}
