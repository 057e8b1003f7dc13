namespace Quillmoor;

/// <summary>What the platform's channel reports, as it came, on <see cref="ChannelDispatcher"/>.</summary>
public static class ChannelRawMsg
{
    public const uint ReportError = 1;
    public const uint SdkChannel = 2;
    public const uint AccountKitMobile = 3;
    public const uint LoginBindToken = 4;
    public const uint ShareSuccess = 5;
    public const uint NetworkConnected = 6;
    public const uint NetworkDisconnected = 7;
    public const uint SendAdwords = 8;
    public const uint InterstitialAdLoadStart = 9;
    public const uint InterstitialAdLoaded = 10;
    public const uint InterstitialAdFailedToLoad = 11;
    public const uint InterstitialAdOpen = 12;
    public const uint InterstitialAdClick = 13;
    public const uint InterstitialAdClose = 14;
    public const uint VideoAdLoadStart = 15;
    public const uint VideoAdLoaded = 16;
    public const uint VideoAdFailedToLoad = 17;
    public const uint VideoAdOpen = 18;
    public const uint VideoAdClick = 19;
    public const uint VideoAdRewarded = 20;
    public const uint VideoAdClosed = 21;
    public const uint AdEvent = 22;
    public const uint HandlePurchase = 23;
    public const uint BillingPurchasesResult = 24;
    public const uint BillingSubscribePurchased = 25;
    public const uint BillingIapPurchased = 26;
}
