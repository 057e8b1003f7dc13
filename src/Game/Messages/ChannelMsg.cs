namespace Quillmoor;

/// <summary>The channel's reports as records, on <see cref="ChannelDispatcher"/>.</summary>
public static class ChannelMsg
{
    public const uint LoginBindToken = 10001;
    public const uint HandlePurchase = 10002;
    public const uint BillingSubscribePurchased = 10003;
    public const uint BillingIapPurchased = 10004;
}
