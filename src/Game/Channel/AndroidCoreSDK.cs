/*
 * Passes each report to the native code through the current channel, then logs it as the base
 * class does.
 */
namespace Quillmoor;

/// <summary>Sends reports to the native Android code.</summary>
public sealed class AndroidCoreSDK : BaseCoreSDK
{
    protected override string Tag => "[AndroidCoreSDK]";

    public void CallVoidStaticApi(string method, params object?[] args)
    {
        // Also catches the exception that Channel.Current throws while no channel is started, so
        // Report still logs.
        try
        {
            Channel.Current.CallVoidApi(method, args);
        }
        catch (Exception fault)
        {
            LogUtil.LogError($"{Tag}CallVoidStaticApi Exception: {fault.Message}");
        }
    }

    protected override void SetChannelDefine() => Define = ChannelDefine.Android;

    protected override void Report(string method, string label, params object?[] args)
    {
        CallVoidStaticApi(method, args);
        base.Report(method, label, args);
    }
}
