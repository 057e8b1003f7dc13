namespace Quillmoor;

/// <summary>Marks what a build hands to the framework: a platform, a channel or a core SDK.</summary>
public interface ISDKDefine;

/// <summary>The kinds of channels, as they name themselves.</summary>
public static class ChannelDefine
{
    public const string Base = "Base";
    public const string Windows = "Windows";
    public const string Android = "Android";
    public const string iOS = "iOS";
    public const string Nomvelta = "Nomvelta";
}

/// <summary>The kinds of things a store sells.</summary>
public static class ProductType
{
    public const string Goods = "Goods";
    public const string Subscribe = "Subscribe";
}
