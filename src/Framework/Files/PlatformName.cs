namespace Quillmoor;

/// <summary>Folder names of the platforms.</summary>
public static class PlatformName
{
    public const string Windows = "Windows";
    public const string OSX = "OSX";
    public const string Linux = "Linux";
    public const string iOS = "iOS";
    public const string Android = "Android";
    public const string Webgl = "Webgl";
}
