/*
 * Keeps the core SDK of the current run in GameRun; Init must come before Current is read, which
 * otherwise throws.
 */
namespace Quillmoor;

/// <summary>The core SDK of the game.</summary>
public static class CoreSDK
{
    public static BaseCoreSDK Current =>
        GameRun.Current.FindSingle<BaseCoreSDK>() ?? throw new InvalidOperationException("The core SDK is not started.");

    public static void Init(BaseCoreSDK? coreSDK)
    {
        LogUtil.Log("[CoreSDK]Init");
        // Registered before its own Init, so that code started there can already use Current.
        GameRun.Current.SetSingle(coreSDK ??= new AndroidCoreSDK());
        coreSDK.Init(FrameRoots.Create(FrameRoots.CoreSDK));
    }

    public static void Dispose() => GameRun.Current.SetSingle<BaseCoreSDK>(null);
}
