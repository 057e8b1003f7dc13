namespace Quillmoor;

/// <summary>
/// All models, screens and controllers in the order in which they start. The name is that of the class; a feature that is still to come has
/// its place here already.
/// </summary>
internal static class ModuleTable
{
    private static readonly string[] Models =
    [
        "ComboBonusModel", "CombSpecialModel", "DiamondTreeModel", "ExchangeEmail_CommonModel", "ExchangeRecord_CommonModel",
        "ExchangeSuccess_CommonModel", "Exchange_CommonModel", "ExchangeGift_DiamondModel", "ExchangeOrder_DiamondModel",
        "Exchange_DiamondModel", "ExchangeMain_VellModel", "Exchange_VellModel", "ExchangeAccountTips_oldModel", "ExchangeAccount_oldModel",
        "ExchangeCondition_oldModel", "ExchangeConfirm_oldModel", "Exchange_oldModel", "NewMakeup_InviteModel", "FlopCardModel",
        "FreeDiamondModel", "GameTurntableModel", "GoldFlyAnimModel", "GuidanceModel", "MainModel", "MoneyModel", "PauseModel",
        "SettingModel", "SignModel", "ActivityModel", "BroadcastModel", "CheckInModel", "GPCardCongratulationModel", "GPCardExchangeModel",
        "PayPalTrialModel", "PayPalTrialFriendsModel", "RaffleModel", "GiftCardModel", "PayPalCardModel", "TaskAchievementConfigModel",
        "InfoModel", "LoginModel", "NetTimerModel", "NetworkErrorModel",
    ];

    private static readonly string[] Screens =
    [
        "BrushPropUI", "ComboBonusUI", "CombSpecialUI", "CommonMaskUI", "DiamondTreeUI", "EncourageUI", "ExchangeEmail_CommonUI",
        "ExchangeEmail_IndonesiaUI", "ExchangeRecord_CommonUI", "ExchangeSuccess_CommonUI", "ExchangeGift_DiamondUI",
        "ExchangeOrder_DiamondUI", "Exchange_DiamondUI", "ExchangeMain_VellUI", "ExchangeAccountTips_oldUI", "ExchangeAccount_oldUI",
        "ExchangeCondition_oldUI", "ExchangeConfirm_oldUI", "NewMakeup_InviteUI", "FlopCardUI", "FreeDiamondUI", "GameOverUI",
        "GameTurntableUI", "GetPropWindowUI", "GoldFlyAnimUI", "GuidanceUI", "HammerPropUI", "HelpUI", "MainUI", "QmToolsUI", "MoneyUI",
        "PassRewardUI", "PauseUI", "PropPushUI", "SettingUI", "SignUI", "TopBarUI", "ActivityUI", "GetVerifyCodeUI", "CountryListDialogUI",
        "VerifyCodeUI", "BasicInfoUI", "BroadcastUI", "CheckInUI", "CommonCongratulationUI", "GameLoadingUI", "LoginUI", "ReconnectUI",
        "UpdataUI", "WaterMaskUI", "GPCardCongratulationUI", "GPCardExchangeUI", "InviteUI", "ReferralCodeUI", "LoadingUI",
        "NetworkErrorUI", "PayPalTrialUI", "PayPalTrialFriendsUI", "PPRedeemUI", "LotteryRankUI", "RaffleRewardPopUI", "RaffleRulesUI",
        "TicketBannerUI", "RaffleUI", "FeedBackUI", "FullRateUI", "RateUsUI", "GiftWalletUI", "RedeemLoginUI", "RedeemUI",
        "RewardTransitionUI", "TaskAchievenmentUI", "TipsUI", "WakeUpRuleUI", "WakeUpUI",
    ];

    private static readonly string[] Ctrls =
    [
        "QMLocalDataCtrl", "ComboBonusCtrl", "CombSpecialCtrl", "DiamondTreeCtrl", "ExchangeEmail_CommonCtrl", "ExchangeRecord_CommonCtrl",
        "ExchangeSuccess_CommonCtrl", "Exchange_CommonCtrl", "ExchangeGift_DiamondCtrl", "ExchangeOrder_DiamondCtrl",
        "Exchange_DiamondCtrl", "ExchangeMain_VellCtrl", "Exchange_VellCtrl", "ExchangeAccountTips_oldCtrl", "ExchangeAccount_oldCtrl",
        "ExchangeCondition_oldCtrl", "ExchangeConfirm_oldCtrl", "FlopCardCtrl", "FreeDiamondCtrl", "GameTurntableCtrl", "GoldFlyAnimCtrl",
        "MainCtrl", "MoneyCtrl", "PauseCtrl", "SettingCtrl", "SignCtrl", "ChannelMsg_CommonCtrl", "CommonInitCtrl",
        "PreferencesDataReadyCtrl", "RaffleCtrl", "RedeemCtrl", "TaskAchievementCtrl", "HeartBeatCtrl", "IAPCtrl", "InfoCtrl",
        "InterstitialCtrl", "LangueConfigCtrl", "LangueCtrl", "LangueGameCtrl", "LoginCtrl", "ModuleControlCtrl", "NetTimerCtrl",
        "NetworkErrorCtrl", "OfflineTimeCtrl", "ReconnectCtrl", "StatisticCtrl", "UserSessionCtrl", "WeakNetworkCtrl",
    ];

    public static void Register()
    {
        var modules = ModuleMgr.Instance;
        foreach (var name in Models)
            if (Create<BaseModel>(name) is { } model)
                modules.RegisterModel(name, model);
        foreach (var name in Screens)
            if (Find(name) is { } screen)
                modules.RegisterUI(name, screen);
        foreach (var name in Ctrls)
            if (Create<BaseCtrl>(name) is { } ctrl)
                modules.RegisterCtrl(name, ctrl);
        foreach (var name in Screens.Select(NameOfCtrl))
            if (Create<BaseUICtrl>(name) is { } ctrl)
                modules.RegisterUICtrl(name, ctrl);
    }

    private static string NameOfCtrl(string screen) => screen == "QmToolsUI" ? "MmToolsUICtrl" : screen + "Ctrl";

    private static Type? Find(string name) => typeof(ModuleTable).Assembly.GetType($"{nameof(Quillmoor)}.{name}");

    private static T? Create<T>(string name) where T : BaseModule => Find(name) is { } type ? (T)Activator.CreateInstance(type)! : null;
}
