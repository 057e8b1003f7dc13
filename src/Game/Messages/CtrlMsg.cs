namespace Quillmoor;

/// <summary>Messages between controllers, on <see cref="CtrlDispatcher"/>.</summary>
public static class CtrlMsg
{
    public const uint CommonChange = 1; // A CtrlCommonMsg key with its values
    public const uint LoginConfigured = 2;
    public const uint FirstLoginDone = 3;
    public const uint LoginMustDelay = 4; // Seconds as an integer
    public const uint LoginDelayOver = 5;
    public const uint ReLoginDone = 6;
    public const uint PreferencesReady = 7; // The player's stored record is there
    public const uint InfoStored = 8;
    public const uint InfoUpdated = 9;
    public const uint LoadComplete = 10;
    public const uint MainSceneInit = 11;
    public const uint MainSceneStart = 12;
    public const uint MainSceneAfterStart = 13;
    public const uint OfflineLoginDone = 14;
    public const uint OpenNetworkError = 15;
    public const uint RetryChosen = 16;
    public const uint AwayTime = 17; // Seconds in the background
    public const uint ModuleLimitReached = 18;
    public const uint GameDataLoaded = 19;
    public const uint IapDelivered = 22;
    public const uint ServerTimeUpdated = 24;
    public const uint NetTimersSynced = 25;
    public const uint InvitedCountChanged = 26;
    public const uint GiftsSwitchChanged = 27;
    public const uint CommissionListChanged = 28;

    public const uint NewDay = 190001; // A new calendar day
    public const uint ClaimTask = 190003; // The task's row
    public const uint TasksChanged = 190004;
    public const uint AccountBound = 190005; // A login of the platform is bound to the player
    public const uint MobileBound = 190006;
    public const uint BroadcastAdded = 190012; // A broadcast made by the game itself
    public const uint UpdateClosed = 190013;
    public const uint ShowBroadcasts = 190014;
    public const uint ContinuePopups = 190015; // The popup of the start-up flow is done
    public const uint RewardTargets = 190018; // Where the balances are shown
    public const uint RewardAnimEnded = 190019;
    public const uint StartPopups = 190020;
    public const uint LoginDaysChanged = 190021;
    public const uint NewLoginDay = 190022;
    public const uint TasksReload = 190023;

    public const uint RaffleOpened = 191001;
    public const uint RaffleRulesDone = 191002;
    public const uint RaffleReady = 191003;
    public const uint RaffleStateStored = 191005;
    public const uint RaffleHistoryStored = 191006;
    public const uint RaffleBuyTickets = 191007; // The package's index
    public const uint RaffleFreeTickets = 191009; // True after a watched video
    public const uint RaffleClaimPrize = 191010;
    public const uint RaffleRequestAll = 191011;
    public const uint RaffleRequestState = 191012;
    public const uint RaffleRequestHistory = 191013;

    public const uint RedeemResult = 192001; // The text to show
    public const uint RedeemRefreshHistory = 192002; // The name of a data block
    public const uint RedeemGiftsReady = 192003;
    public const uint RedeemGift = 192004;
    public const uint RedeemCash = 192005;
    public const uint RedeemConvertCredits = 192006;
    public const uint RedeemPayPalChanged = 192007;
    public const uint RedeemOpened = 192008;
    public const uint RedeemSpecCoin = 192009;

    public const uint PopupCheckIn = 195001;
    public const uint PopupOffline = 195002;
    public const uint PopupReferral = 195004;
    public const uint CoinClicked = 195005;
    public const uint LevelClicked = 195006;
    public const uint PopupRaffle = 195007;
    public const uint PopupRaffleRules = 195008;
}
