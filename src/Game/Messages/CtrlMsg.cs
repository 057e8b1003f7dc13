/*
 * Declares the identities of the messages that controllers send each other: each field pairs a
 * number with the type of its payload, and a plain Msg carries none. MsgRegistry reads these
 * public static fields by reflection, so the name of a field is also its text name, and renaming
 * it breaks callers that use the text. Ids must differ within this class, because a lookup by id
 * stops at the first match. They may repeat in other classes, since a lookup also needs the table.
 * Id 0 must stay free, as MsgRegistry.GetId returns it for an unknown name.
 */
namespace Quillmoor;

/// <summary>Messages between controllers, on <see cref="CtrlDispatcher"/>.</summary>
public static class CtrlMsg
{
    /// <summary>
    /// ModelMsg.UsdChanged also has id 1. The two stay apart because this one goes through
    /// CtrlDispatcher and the other through ModelDispatcher.
    /// </summary>
    public static readonly Msg<MsgArgs> CommonChange = new(1); // A CtrlCommonMsg key with its values
    public static readonly Msg LoginConfigured = new(2);
    public static readonly Msg FirstLoginDone = new(3);
    public static readonly Msg<int> LoginMustDelay = new(4); // Seconds
    public static readonly Msg LoginDelayOver = new(5);
    public static readonly Msg<int> ReLoginDone = new(6);
    public static readonly Msg PreferencesReady = new(7); // The player's record is loaded
    public static readonly Msg InfoStored = new(8);
    public static readonly Msg InfoUpdated = new(9);
    public static readonly Msg LoadComplete = new(10);
    public static readonly Msg MainSceneInit = new(11);
    public static readonly Msg MainSceneStart = new(12);
    public static readonly Msg MainSceneAfterStart = new(13);
    public static readonly Msg OfflineLoginDone = new(14);
    public static readonly Msg OpenNetworkError = new(15);
    public static readonly Msg<bool> RetryChosen = new(16);
    public static readonly Msg<long> AwayTime = new(17); // Seconds in the background
    public static readonly Msg<string> ModuleLimitReached = new(18); // Key of its row
    public static readonly Msg GameDataLoaded = new(19);
    /// <summary>
    /// Ids 20, 21 and 23 are skipped. Lookups compare the id itself and not the position of the
    /// field, so gaps have no effect.
    /// </summary>
    public static readonly Msg<PurchaseIAPItem> IapDelivered = new(22);
    public static readonly Msg ServerTimeUpdated = new(24);
    public static readonly Msg NetTimersSynced = new(25);
    public static readonly Msg<int> InvitedCountChanged = new(26);
    public static readonly Msg GiftsSwitchChanged = new(27);
    public static readonly Msg<List<WakeUpCommission>> CommissionListChanged = new(28);

    /// <summary>
    /// MsgRegistry.GetName("CtrlMsg", 190001) returns "CtrlMsg.NewDay", and GetId of that text
    /// gives 190001 again.
    /// </summary>
    public static readonly Msg NewDay = new(190001); // A new calendar day
    /// <summary>
    /// MsgRegistry.Dispatch has no way to pass the TaskVO, so a sender that has a task to hand over
    /// needs this typed field. The same holds for the other messages with a payload.
    /// </summary>
    public static readonly Msg<TaskVO> ClaimTask = new(190003);
    public static readonly Msg TasksChanged = new(190004);
    public static readonly Msg AccountBound = new(190005); // A platform account is linked to the player
    public static readonly Msg MobileBound = new(190006);
    public static readonly Msg<S2C_broadcast_data> BroadcastAdded = new(190012); // A broadcast that the game has created
    public static readonly Msg UpdateClosed = new(190013);
    public static readonly Msg ShowBroadcasts = new(190014);
    public static readonly Msg ContinuePopups = new(190015); // A startup popup has closed
    public static readonly Msg<TargetRegistration> RewardTargets = new(190018); // Screen positions of the balances
    public static readonly Msg RewardAnimEnded = new(190019);
    public static readonly Msg StartPopups = new(190020);
    public static readonly Msg LoginDaysChanged = new(190021);
    public static readonly Msg NewLoginDay = new(190022);
    public static readonly Msg TasksReload = new(190023);

    public static readonly Msg RaffleOpened = new(191001);
    public static readonly Msg RaffleRulesDone = new(191002);
    public static readonly Msg RaffleReady = new(191003);
    public static readonly Msg RaffleStateStored = new(191005);
    public static readonly Msg RaffleHistoryStored = new(191006);
    public static readonly Msg<int> RaffleBuyTickets = new(191007); // Index of the package
    public static readonly Msg<bool> RaffleFreeTickets = new(191009); // True after a watched video
    public static readonly Msg RaffleClaimPrize = new(191010);
    public static readonly Msg RaffleRequestAll = new(191011);
    public static readonly Msg RaffleRequestState = new(191012);
    public static readonly Msg RaffleRequestHistory = new(191013);

    public static readonly Msg<string> RedeemResult = new(192001); // Text to show
    public static readonly Msg<string> RedeemRefreshHistory = new(192002); // Name of a data block
    public static readonly Msg RedeemGiftsReady = new(192003);
    public static readonly Msg<GiftRedeemRequest> RedeemGift = new(192004);
    public static readonly Msg<CashRedeemRequest> RedeemCash = new(192005);
    public static readonly Msg RedeemConvertCredits = new(192006);
    public static readonly Msg RedeemPayPalChanged = new(192007);
    public static readonly Msg RedeemOpened = new(192008);
    public static readonly Msg<SpecCoinRedeemRequest> RedeemSpecCoin = new(192009);

    public static readonly Msg PopupCheckIn = new(195001);
    public static readonly Msg PopupOffline = new(195002);
    public static readonly Msg PopupReferral = new(195004);
    public static readonly Msg CoinClicked = new(195005);
    public static readonly Msg LevelClicked = new(195006);
    public static readonly Msg PopupRaffle = new(195007);
    public static readonly Msg PopupRaffleRules = new(195008);
}
