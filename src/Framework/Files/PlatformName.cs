namespace Quillmoor;

/// <summary>The folders that hold what was built for a platform.</summary>
public static class PlatformName
{
    public const string Windows = "Windows";
    public const string OSX = "OSX";
    public const string Linux = "Linux";
    public const string iOS = "iOS";
    public const string Android = "Android";
    public const string Webgl = "Webgl";
}
