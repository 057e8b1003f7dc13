/*
 * Declares the messages that ChannelDispatcher queues from any thread and hands to listeners on
 * the main thread in its next update, in the order of the queue. A message is queued only if it
 * has a listener at the moment of Dispatch, so listeners must be added before the platform reports
 * something. The numbers start at 1 as in AppMsg without a clash, because each dispatcher has its
 * own table with the Msg objects as keys.
 */
namespace Quillmoor;

/// <summary>Unprocessed messages of the platform, sent by <see cref="ChannelDispatcher"/>.</summary>
public static class ChannelRawMsg
{
    public static readonly Msg<string> ReportError = new(1);
    public static readonly Msg<string> SdkChannel = new(2);
    public static readonly Msg<string> AccountKitMobile = new(3);
    public static readonly Msg<string> LoginBindToken = new(4);
    public static readonly Msg<bool> ShareSuccess = new(5);
    public static readonly Msg<bool> NetworkConnected = new(6);
    public static readonly Msg<bool> NetworkDisconnected = new(7);
    /// <summary>
    /// The only message here without a payload. Its type argument is ValueTuple, so a listener can
    /// be a plain Action.
    /// </summary>
    public static readonly Msg SendAdwords = new(8);
    public static readonly Msg<string> InterstitialAdLoadStart = new(9);
    public static readonly Msg<string> InterstitialAdLoaded = new(10);
    public static readonly Msg<string> InterstitialAdFailedToLoad = new(11);
    public static readonly Msg<string> InterstitialAdOpen = new(12);
    public static readonly Msg<string> InterstitialAdClick = new(13);
    public static readonly Msg<string> InterstitialAdClose = new(14);
    public static readonly Msg<string> VideoAdLoadStart = new(15);
    public static readonly Msg<string> VideoAdLoaded = new(16);
    public static readonly Msg<string> VideoAdFailedToLoad = new(17);
    public static readonly Msg<string> VideoAdOpen = new(18);
    public static readonly Msg<string> VideoAdClick = new(19);
    public static readonly Msg<string> VideoAdRewarded = new(20);
    public static readonly Msg<string> VideoAdClosed = new(21);
    public static readonly Msg<string> AdEvent = new(22);
    public static readonly Msg<string> HandlePurchase = new(23);
    public static readonly Msg<int> BillingPurchasesResult = new(24);
    public static readonly Msg<string> BillingSubscribePurchased = new(25);
    public static readonly Msg<string> BillingIapPurchased = new(26);
}
