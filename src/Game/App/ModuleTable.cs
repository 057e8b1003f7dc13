/*
 * Holds the tables of models, screens and controllers, and registers their contents with
 * ModuleMgr. Register makes four passes: models, screen types, general controllers, and last the
 * controllers that belong to screens. Models and controllers are built here by the functions in
 * the rows, while a screen is passed on only as a type. On the way, Register collects the type of
 * everything it handled, and a debug build compares that set with the classes in the assembly to
 * find those that were left out.
 */
using System.Diagnostics;

namespace Quillmoor;

/// <summary>All models, screens and controllers, in the order in which they start. Each is registered under the name of its class.</summary>
internal static class ModuleTable
{
    /// <summary>
    /// The rows are functions, so each call of Register builds new models and no state is carried
    /// over from objects of an earlier call. A PlainModel row gives its name as a string. The
    /// compiler cannot notice a typing error in it, and TellForgotten cannot either, since it
    /// compares types and sees just PlainModel. Check such a name by hand against the code that
    /// looks it up.
    /// </summary>
    private static readonly Func<BaseModel>[] Models =
    [
        static () => new PlainModel("ComboBonusModel"),
        static () => new PlainModel("CombSpecialModel"),
        static () => new DiamondTreeModel(),
        static () => new PlainModel("ExchangeEmail_CommonModel"),
        static () => new ExchangeRecord_CommonModel(),
        static () => new PlainModel("ExchangeSuccess_CommonModel"),
        static () => new Exchange_CommonModel(),
        static () => new PlainModel("ExchangeGift_DiamondModel"),
        static () => new ExchangeOrder_DiamondModel(),
        static () => new PlainModel("Exchange_DiamondModel"),
        static () => new PlainModel("ExchangeMain_VellModel"),
        static () => new Exchange_VellModel(),
        static () => new PlainModel("ExchangeAccountTips_oldModel"),
        static () => new PlainModel("ExchangeAccount_oldModel"),
        static () => new PlainModel("ExchangeCondition_oldModel"),
        static () => new PlainModel("ExchangeConfirm_oldModel"),
        static () => new Exchange_oldModel(),
        static () => new NewMakeup_InviteModel(),
        static () => new PlainModel("FlopCardModel"),
        static () => new PlainModel("FreeDiamondModel"),
        static () => new GameTurntableModel(),
        static () => new PlainModel("GoldFlyAnimModel"),
        static () => new GuidanceModel(),
        static () => new MainModel(),
        static () => new MoneyModel(),
        static () => new PlainModel("PauseModel"),
        static () => new SettingModel(),
        static () => new SignModel(),
        static () => new ActivityModel(),
        static () => new BroadcastModel(),
        static () => new CheckInModel(),
        static () => new PlainModel("GPCardCongratulationModel"),
        static () => new GPCardExchangeModel(),
        static () => new PayPalTrialModel(),
        static () => new PlainModel("PayPalTrialFriendsModel"),
        static () => new RaffleModel(),
        static () => new GiftCardModel(),
        static () => new PayPalCardModel(),
        static () => new TaskAchievementConfigModel(),
        static () => new InfoModel(),
        static () => new LoginModel(),
        static () => new NetTimerModel(),
        static () => new NetworkErrorModel(),
    ];

    /// <summary>
    /// Pairs a screen's type with the function that builds its controller. The function is null for
    /// a screen without one, as for ExchangeEmail_IndonesiaUI; the screen itself is still
    /// registered. The two halves are registered separately, each under its own name, so the
    /// pairing here is not passed on to ModuleMgr and the names need not match: QmToolsUI stands
    /// beside MmToolsUICtrl.
    /// </summary>
    private static readonly (Type Screen, Func<BaseUICtrl>? Ctrl)[] Screens =
    [
        (typeof(BrushPropUI), static () => new BrushPropUICtrl()),
        (typeof(ComboBonusUI), static () => new ComboBonusUICtrl()),
        (typeof(CombSpecialUI), static () => new CombSpecialUICtrl()),
        (typeof(CommonMaskUI), static () => new CommonMaskUICtrl()),
        (typeof(DiamondTreeUI), static () => new DiamondTreeUICtrl()),
        (typeof(EncourageUI), static () => new EncourageUICtrl()),
        (typeof(ExchangeEmail_CommonUI), static () => new ExchangeEmail_CommonUICtrl()),
        (typeof(ExchangeEmail_IndonesiaUI), null),
        (typeof(ExchangeRecord_CommonUI), static () => new ExchangeRecord_CommonUICtrl()),
        (typeof(ExchangeSuccess_CommonUI), static () => new ExchangeSuccess_CommonUICtrl()),
        (typeof(ExchangeGift_DiamondUI), static () => new ExchangeGift_DiamondUICtrl()),
        (typeof(ExchangeOrder_DiamondUI), static () => new ExchangeOrder_DiamondUICtrl()),
        (typeof(Exchange_DiamondUI), static () => new Exchange_DiamondUICtrl()),
        (typeof(ExchangeMain_VellUI), static () => new ExchangeMain_VellUICtrl()),
        (typeof(ExchangeAccountTips_oldUI), static () => new ExchangeAccountTips_oldUICtrl()),
        (typeof(ExchangeAccount_oldUI), static () => new ExchangeAccount_oldUICtrl()),
        (typeof(ExchangeCondition_oldUI), static () => new ExchangeCondition_oldUICtrl()),
        (typeof(ExchangeConfirm_oldUI), static () => new ExchangeConfirm_oldUICtrl()),
        (typeof(NewMakeup_InviteUI), static () => new NewMakeup_InviteUICtrl()),
        (typeof(FlopCardUI), static () => new FlopCardUICtrl()),
        (typeof(FreeDiamondUI), static () => new FreeDiamondUICtrl()),
        (typeof(GameOverUI), static () => new GameOverUICtrl()),
        (typeof(GameTurntableUI), static () => new GameTurntableUICtrl()),
        (typeof(GetPropWindowUI), static () => new GetPropWindowUICtrl()),
        (typeof(GoldFlyAnimUI), static () => new GoldFlyAnimUICtrl()),
        (typeof(GuidanceUI), static () => new GuidanceUICtrl()),
        (typeof(HammerPropUI), static () => new HammerPropUICtrl()),
        (typeof(HelpUI), static () => new HelpUICtrl()),
        (typeof(MainUI), static () => new MainUICtrl()),
        (typeof(QmToolsUI), static () => new MmToolsUICtrl()),
        (typeof(MoneyUI), static () => new MoneyUICtrl()),
        (typeof(PassRewardUI), static () => new PassRewardUICtrl()),
        (typeof(PauseUI), static () => new PauseUICtrl()),
        (typeof(PropPushUI), static () => new PropPushUICtrl()),
        (typeof(SettingUI), static () => new SettingUICtrl()),
        (typeof(SignUI), static () => new SignUICtrl()),
        (typeof(TopBarUI), static () => new TopBarUICtrl()),
        (typeof(ActivityUI), static () => new ActivityUICtrl()),
        (typeof(GetVerifyCodeUI), static () => new GetVerifyCodeUICtrl()),
        (typeof(CountryListDialogUI), static () => new CountryListDialogUICtrl()),
        (typeof(VerifyCodeUI), static () => new VerifyCodeUICtrl()),
        (typeof(BasicInfoUI), static () => new BasicInfoUICtrl()),
        (typeof(BroadcastUI), static () => new BroadcastUICtrl()),
        (typeof(CheckInUI), static () => new CheckInUICtrl()),
        (typeof(CommonCongratulationUI), static () => new CommonCongratulationUICtrl()),
        (typeof(GameLoadingUI), static () => new GameLoadingUICtrl()),
        (typeof(LoginUI), static () => new LoginUICtrl()),
        (typeof(ReconnectUI), static () => new ReconnectUICtrl()),
        (typeof(UpdataUI), static () => new UpdataUICtrl()),
        (typeof(WaterMaskUI), static () => new WaterMaskUICtrl()),
        (typeof(GPCardCongratulationUI), static () => new GPCardCongratulationUICtrl()),
        (typeof(GPCardExchangeUI), static () => new GPCardExchangeUICtrl()),
        (typeof(InviteUI), static () => new InviteUICtrl()),
        (typeof(ReferralCodeUI), static () => new ReferralCodeUICtrl()),
        (typeof(LoadingUI), static () => new LoadingUICtrl()),
        (typeof(NetworkErrorUI), static () => new NetworkErrorUICtrl()),
        (typeof(PayPalTrialUI), static () => new PayPalTrialUICtrl()),
        (typeof(PayPalTrialFriendsUI), static () => new PayPalTrialFriendsUICtrl()),
        (typeof(PPRedeemUI), static () => new PPRedeemUICtrl()),
        (typeof(LotteryRankUI), static () => new LotteryRankUICtrl()),
        (typeof(RaffleRewardPopUI), static () => new RaffleRewardPopUICtrl()),
        (typeof(RaffleRulesUI), static () => new RaffleRulesUICtrl()),
        (typeof(TicketBannerUI), static () => new TicketBannerUICtrl()),
        (typeof(RaffleUI), static () => new RaffleUICtrl()),
        (typeof(FeedBackUI), static () => new FeedBackUICtrl()),
        (typeof(FullRateUI), static () => new FullRateUICtrl()),
        (typeof(RateUsUI), static () => new RateUsUICtrl()),
        (typeof(GiftWalletUI), static () => new GiftWalletUICtrl()),
        (typeof(RedeemLoginUI), static () => new RedeemLoginUICtrl()),
        (typeof(RedeemUI), static () => new RedeemUICtrl()),
        (typeof(RewardTransitionUI), static () => new RewardTransitionUICtrl()),
        (typeof(TaskAchievenmentUI), static () => new TaskAchievenmentUICtrl()),
        (typeof(TipsUI), static () => new TipsUICtrl()),
        (typeof(WakeUpRuleUI), static () => new WakeUpRuleUICtrl()),
        (typeof(WakeUpUI), static () => new WakeUpUICtrl()),
        (typeof(DialogUI), static () => new DialogUICtrl()),
    ];

    /// <summary>
    /// Controllers that are not listed with a screen. They are built and registered from top to
    /// bottom, so QMLocalDataCtrl comes before all the others, and the place of a new row matters.
    /// As with the models, a PlainCtrl row carries its name as a string that nothing here checks.
    /// </summary>
    private static readonly Func<BaseCtrl>[] Ctrls =
    [
        static () => new QMLocalDataCtrl(),
        static () => new PlainCtrl("ComboBonusCtrl"),
        static () => new PlainCtrl("CombSpecialCtrl"),
        static () => new DiamondTreeCtrl(),
        static () => new PlainCtrl("ExchangeEmail_CommonCtrl"),
        static () => new PlainCtrl("ExchangeRecord_CommonCtrl"),
        static () => new PlainCtrl("ExchangeSuccess_CommonCtrl"),
        static () => new Exchange_CommonCtrl(),
        static () => new PlainCtrl("ExchangeGift_DiamondCtrl"),
        static () => new PlainCtrl("ExchangeOrder_DiamondCtrl"),
        static () => new Exchange_DiamondCtrl(),
        static () => new PlainCtrl("ExchangeMain_VellCtrl"),
        static () => new Exchange_VellCtrl(),
        static () => new PlainCtrl("ExchangeAccountTips_oldCtrl"),
        static () => new PlainCtrl("ExchangeAccount_oldCtrl"),
        static () => new PlainCtrl("ExchangeCondition_oldCtrl"),
        static () => new PlainCtrl("ExchangeConfirm_oldCtrl"),
        static () => new PlainCtrl("FlopCardCtrl"),
        static () => new PlainCtrl("FreeDiamondCtrl"),
        static () => new PlainCtrl("GameTurntableCtrl"),
        static () => new PlainCtrl("GoldFlyAnimCtrl"),
        static () => new PlainCtrl("MainCtrl"),
        static () => new PlainCtrl("MoneyCtrl"),
        static () => new PlainCtrl("PauseCtrl"),
        static () => new PlainCtrl("SettingCtrl"),
        static () => new SignCtrl(),
        static () => new ChannelMsg_CommonCtrl(),
        static () => new CommonInitCtrl(),
        static () => new PreferencesDataReadyCtrl(),
        static () => new RaffleCtrl(),
        static () => new RedeemCtrl(),
        static () => new TaskAchievementCtrl(),
        static () => new HeartBeatCtrl(),
        static () => new IAPCtrl(),
        static () => new InfoCtrl(),
        static () => new InterstitialCtrl(),
        static () => new LangueConfigCtrl(),
        static () => new LangueCtrl(),
        static () => new LangueGameCtrl(),
        static () => new LoginCtrl(),
        static () => new ModuleControlCtrl(),
        static () => new NetTimerCtrl(),
        static () => new NetworkErrorCtrl(),
        static () => new OfflineTimeCtrl(),
        static () => new ReconnectCtrl(),
        static () => new StatisticCtrl(),
        static () => new UserSessionCtrl(),
        static () => new WeakNetworkCtrl(),
    ];

    /// <summary>
    /// Objects are built one at a time between registrations. A constructor that looks up another
    /// module can therefore count only on earlier passes and earlier rows: a general controller
    /// finds all models and screen types registered, but no controller of a screen yet. Keep the
    /// order of the four loops for that reason.
    /// </summary>
    public static void Register()
    {
        var modules = ModuleMgr.Instance;
        // Collects types rather than names, because TellForgotten compares it with the types of
        // the assembly. Each loop must add what it registers, or a debug build reports a class
        // that does have a row.
        var rows = new HashSet<Type>();
        foreach (var make in Models)
        {
            // Kept in a variable because each call of make builds another object; the name and the
            // registered model must come from the same one.
            var model = make();
            modules.RegisterModel(model.Name, model);
            // GetType returns the class that was really built, such as DiamondTreeModel, and not
            // the declared BaseModel. All PlainModel rows add the same type, which the set keeps
            // once.
            rows.Add(model.GetType());
        }
        // Skips the controller half of the row. The last loop builds it, after all screens and
        // general controllers are registered.
        foreach (var (screen, _) in Screens)
        {
            // The key is the bare class name without its namespace, for example "MainUI". Renaming
            // a screen class changes the name under which it is found.
            modules.RegisterUI(screen.Name, screen);
            rows.Add(screen);
        }
        foreach (var make in Ctrls)
        {
            var ctrl = make();
            modules.RegisterCtrl(ctrl.Name, ctrl);
            rows.Add(ctrl.GetType());
        }
        // The query is lazy: it builds one controller, the body registers it, and only then is the
        // next one built. Turning it into a list first would build all of them before any is
        // registered. A row without a function yields null, which OfType drops, so
        // ExchangeEmail_IndonesiaUI causes no call here.
        foreach (var ctrl in Screens.Select(static row => row.Ctrl?.Invoke()).OfType<BaseUICtrl>())
        {
            modules.RegisterUICtrl(ctrl.Name, ctrl);
            rows.Add(ctrl.GetType());
        }
        // Must follow all four loops, since a type that is not yet in the set counts as forgotten.
        // Without the DEBUG symbol the compiler leaves out this call, and the set is filled but
        // not read.
        TellForgotten(rows);
    }

    /// <summary>Logs modules and screens without a row. They never start, and buttons that open them do nothing.</summary>
    [Conditional("DEBUG")]
    private static void TellForgotten(HashSet<Type> rows)
    {
        // IsSubclassOf also finds indirect descendants but not the two base classes themselves.
        // Only the assembly that contains this table is searched, so a module defined in another
        // one is not checked.
        var known = typeof(ModuleTable).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(BaseModule)) || type.IsSubclassOf(typeof(BaseUI)));
        // Abstract classes cannot be built and need no row. The comparison is by exact type: a row
        // for a derived class does not cover its base class if that can be built too. A screen
        // class FooUI without a row would give "[ModuleTable]FooUI has no row and never starts";
        // the start then goes on.
        foreach (var type in known.Where(type => !type.IsAbstract && !rows.Contains(type)))
            LogUtil.LogErrorFormat("[ModuleTable]{0} has no row and never starts", type.Name);
    }
}
