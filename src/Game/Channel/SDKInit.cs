namespace Quillmoor;

/// <summary>
/// Starts the platform, the channel and the core SDK that the build lists. Of several of a kind the last one counts; a kind that is not
/// listed is the one for Android.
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
