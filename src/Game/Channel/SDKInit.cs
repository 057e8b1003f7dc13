namespace Quillmoor;

/// <summary>
/// Starts the platform, the channel and the core SDK of the build. If the build lists several of one kind, the last one is used. If it lists
/// none, the one for Android is used.
/// </summary>
public static class SDKInit
{
    public static void Init()
    {
        var listed = AppIdentity.Instance.SdkList;
        PlatformOS.Init(listed.OfType<BasePlatformOS>().LastOrDefault());
        Channel.Init(listed.OfType<BaseChannel>().LastOrDefault());
        CoreSDK.Init(listed.OfType<BaseCoreSDK>().LastOrDefault());
    }
}
