namespace Quillmoor;

/// <summary>Keys of the stored settings. Do not rename them, because players have settings under these keys.</summary>
public static class PrefsKeyConst
{
    public const string guideBalance = "guideBalance";
    public const string level = "level";
    public const string exp = "exp";
    public const string maxCountInterstitial = "maxCountInterstitial";
    public const string max_score = "max_score";
    public const string propCount = "propCount";
    public const string useNewDiff = "useNewDiff";
    public const string hasBoardRewards = "hasBoardRewards";
    public const string diffIndex = "diffIndex";
    public const string isStartNewGame = "isStartNewGame";
    public const string levelStartScores = "levelStartScores";
    public const string loadScores = "loadScores";
    public const string lastLevel = "lastLevel";
    public const string curLevel = "curLevel";
    public const string hasPropTutorial = "hasPropTutorial";
    public const string goldBlockReward = "goldBlockReward";
    public const string randomChestReward = "randomChestReward";
    public const string isTipsPushed = "isTipsPushed";
    public const string isFailedPushed = "isFailedPushed";
    public const string curRevivalTimes = "curRevivalTimes";
    public const string curPropTimes = "curPropTimes";
    public const string fetchedPassRewardLevel = "fetchedPassRewardLevel";
    public const string passPrizes = "passPrizes";
    public const string lastQuitTimeStamp = "lastQuitTimeStamp";
    public const string superCount = "superCount";
    public const string isRate = "isRate";
    public const string adState = "adState";
    public const string unconfirmedChanges = "unconfirmedChanges";
    public const string App_isNewInstall = "App_isNewInstall";
    public const string ChannelMgr_sdkChannel = "ChannelMgr_sdkChannel";
    public const string LoginCtrl_operationConfigLocalHash = "LoginCtrl_operationConfigLocalHash";
    public const string LoginCtrl_wssServerConfigLocalHash = "LoginCtrl_wssGameConfigLocalHash";
    public const string LoginCtrl_configLocalUrl = "LoginCtrl_configLocalUrl";
    public const string LoginCtrl_beforeVerName = "LoginCtrl_beforeVerName";
    public const string LoginCtrl_beforeVerCode = "LoginCtrl_beforeVerCode";
    public const string LoginCtrl_localUid = "LoginCtrl_localUid";
    public const string UserSessionCtrl_status = "UserSessionCtrl_status";
    public const string UserSessionCtrl_events = "UserSessionCtrl_events";
    public const string IAPCtrl_uncheckedSdkGoodOrderDict = "IAPCtrl_uncheckedSdkGoodOrderDict";
    public const string IAPCtrl_shippedIapGoodOrders = "IAPCtrl_shippedIapGoodOrders";
    public const string VideoStock_fullTimes = "VideoStock_fullTimes";
    public const string Common_isOpenVibration = "Common_isOpenVibration";
}
