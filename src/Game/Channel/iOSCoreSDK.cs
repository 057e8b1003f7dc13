namespace Quillmoor;

/// <summary>Sends reports to the native iOS functions.</summary>
public sealed class iOSCoreSDK : BaseCoreSDK
{
    protected override string Tag => "[iOSCoreSDK]";

    protected override void SetChannelDefine() => Define = ChannelDefine.iOS;

    protected override void Report(string method, string label, params object?[] args)
    {
        iOSCoreSDKApi.Call(method, args);
        base.Report(method, label, args);
    }
}

/// <summary>Native iOS functions of the core SDK.</summary>
public static class iOSCoreSDKApi
{
    public static object? Call(string method, params object?[] args) =>
        INativeLayer.CallFunction(nameof(iOSCoreSDKApi), method, args);
}
