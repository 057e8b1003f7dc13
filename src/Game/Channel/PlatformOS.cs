namespace Quillmoor;

public enum PlatformOSType
{
    None = 0,
    Window = 1,
    Android = 2,
    iOS = 3,
}

/// <summary>The operating system that a build is made for.</summary>
public class BasePlatformOS : ISDKDefine
{
    public virtual PlatformOSType GetPlatformOSType() => PlatformOSType.None;
}

/// <summary>Windows, macOS and Linux.</summary>
public sealed class WindowPlatformOS : BasePlatformOS
{
    public override PlatformOSType GetPlatformOSType() => PlatformOSType.Window;
}

public sealed class AndroidPlatformOS : BasePlatformOS
{
    public override PlatformOSType GetPlatformOSType() => PlatformOSType.Android;
}

public sealed class iOSPlatformOS : BasePlatformOS
{
    public override PlatformOSType GetPlatformOSType() => PlatformOSType.iOS;
}

/// <summary>Receives callbacks of the platform. A desktop has none.</summary>
public sealed class PlatformOSCallBackApi : Component;

/// <summary>The platform of the game.</summary>
public static class PlatformOS
{
    public static PlatformOSType OSType => GameRun.Current.FindSingle<BasePlatformOS>()?.GetPlatformOSType() ?? PlatformOSType.None;

    public static void Init(BasePlatformOS? platform)
    {
        LogUtil.Log("[PlatformOS]Init");
        FrameRoots.Create(FrameRoots.PlatformOS).Add<PlatformOSCallBackApi>();
        GameRun.Current.SetSingle(platform ?? new AndroidPlatformOS());
    }

    public static void Dispose() => GameRun.Current.SetSingle<BasePlatformOS>(null);
}
