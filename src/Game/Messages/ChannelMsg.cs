namespace Quillmoor;

/// <summary>Reports of the channel with parsed data, on <see cref="ChannelDispatcher"/>.</summary>
public static class ChannelMsg
{
    public static readonly Msg<FirebaseUserInfo> LoginBindToken = new(10001);
    public static readonly Msg<PurchaseData> HandlePurchase = new(10002);
    public static readonly Msg<PurchaseData> BillingSubscribePurchased = new(10003);
    public static readonly Msg<IapPurchaseData> BillingIapPurchased = new(10004);
}
