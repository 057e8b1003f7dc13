namespace Quillmoor;

/// <summary>Implemented by platforms, channels and core SDKs, which a build lists in <see cref="AppIdentity.SdkList"/>.</summary>
public interface ISDKDefine;

/// <summary>Names of the channels.</summary>
public static class ChannelDefine
{
    public const string Base = "Base";
    public const string Windows = "Windows";
    public const string Android = "Android";
    public const string iOS = "iOS";
    public const string Nomvelta = "Nomvelta";
}

/// <summary>Kinds of products in the store.</summary>
public static class ProductType
{
    public const string Goods = "Goods";
    public const string Subscribe = "Subscribe";
}
