using static Quillmoor.G002_basicInfo;

namespace Quillmoor;

/// <summary>The row of balances and buttons above the board.</summary>
public sealed class MoneyUI : BaseUI<com_basicInfo>
{
    private const string DiamondKey = PlayerDataMgr.KeyPrefix + nameof(Preferences.diamond);
    private const double GrowSeconds = 0.3;
    private ShownBalance cash = null!, diamonds = null!;
    private float diamondsPlace;
    private int[] dots = [];

    protected override void OnConfig(UIInfo info) => info.Layer = UILayer.Top;

    protected override void OnCreate()
    {
        Panel.Opaque = false;
        Panel.Cash.OnClick(ExchangeUtil.OpenExchangeMain);
        Panel.Diamonds.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.Exchange_DiamondOpen));
        Panel.Tree.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.DiamondTreeOpen));
        OpenOnClick(Panel.Settings, UICtrlMsg.SettingOpen);
        OnLoggedClick(Panel.Free, static () => UICtrlDispatcher.Dispatch(UICtrlMsg.FreeDiamondOpen, null));
        OpenOnClick(Panel.Sign, UICtrlMsg.SignOpen);
        OpenOnClick(Panel.Spin, UICtrlMsg.GameTurntableOpen);
        OnLoggedClick(Panel.Invite, ExchangeUtil.OpenInvite);
        diamondsPlace = Panel.Diamonds.X;
        ButtonRow.Lobby.AddFrom(Panel);
        cash = new ShownBalance(Panel.Cash.Amount, static () => PlayerDataMgr.Instance.Cash, static value => ExchangeUtil.GetLocalMoneyText(value, roundOff: false));
        diamonds = new ShownBalance(Panel.Diamonds.Amount, static () => PlayerDataMgr.Instance.diamond, static value => value.ToString("F2", CultureInfo.InvariantCulture));
        CtrlDispatcher.Dispatch(CtrlMsg.RewardTargets, new TargetRegistration
        {
            Diamond = new RewardDisplay(Panel.Diamonds, Panel.Diamonds.FlyTarget, diamonds, AssetLoader.SyncLoadTexture("Texture/Icon/icon_diamond")),
            Cash = new RewardDisplay(Panel.Cash, Panel.Cash.FlyTarget, cash, ExchangeUtil.GetCountryIcon(slot: 1)),
            HeaderName = UIName,
        });
        var spots = RedSpotMgr.Instance;
        dots =
        [
            spots.AddRedSpot(UICtrlMsg.DiamondTreeRipeChanged, DiamondTreeCtrl.Instance.IsTreeReady, ShowRipeTree),
            spots.AddRedSpot(UICtrlMsg.CardBadgeChanged_Vell, ExchangeRed_Vell.CheckAllCard, isReady => Panel.Cash.Dot.Visible = isReady),
            spots.AddRedSpot(UICtrlMsg.SignChanged, () => Model<SignModel>().CanSign, isDue => Panel.Sign.Dot.Visible = isDue),
            spots.AddRedSpot(UICtrlMsg.InviteBadgeChanged, () => Model<NewMakeup_InviteModel>().HasReward, isReady => Panel.Invite.Dot.Visible = isReady),
        ];
    }

    protected override void OnOpen()
    {
        Panel.Cash.Picture.Texture = ExchangeUtil.GetCountryIcon(slot: 1);
        cash.Refresh();
        diamonds.Refresh();
        ShowButtons();
        ShowLevel();
    }

    protected override void AddListeners()
    {
        ModelDispatcher.AddListener(ModelMsg.SpecCoinChanged, ShowCash);
        DataDispatcher.AddListener(DiamondKey, ShowDiamonds);
        CtrlDispatcher.AddListener(CtrlMsg.GiftsSwitchChanged, ShowButtons);
        UICtrlDispatcher.AddListener(UICtrlMsg.LevelChanged, ShowLevel);
    }

    protected override void OnClose() => Array.ForEach(dots, RedSpotMgr.Instance.RemoveRedSpot);

    private static void OpenOnClick(UIButton button, Msg message) => OnLoggedClick(button, () => UICtrlDispatcher.Dispatch(message));

    private static void OnLoggedClick(UIButton button, Action open) => button.OnClick(() =>
    {
        CoreSDK.Current.LogNormal(EventNames.newbyear_loss, EventNames.lc_game_main_click);
        open();
    });

    private void ShowCash() => Show(cash);

    private void ShowDiamonds() => Show(diamonds);

    /// <summary>Counts up if the player sees the board, for example after a gold block.</summary>
    private static void Show(ShownBalance balance) => balance.Refresh(GamePlayWorld.IsBoardSeen ? GrowSeconds : 0);

    private void ShowButtons()
    {
        var isGiftsOn = CommonUtil.Instance.IsGiftsOn();
        if (isGiftsOn)
            StatisticCtrl.RecordPayPalHomepage();
        Panel.Cash.Visible = Panel.Spin.Visible = Panel.Diamonds.Touchable = isGiftsOn;
        Panel.Invite.Visible = CommonUtil.Instance.IsMoneyFeatureOn();
        Panel.Diamonds.X = isGiftsOn ? diamondsPlace : Panel.Cash.X;
        ButtonRow.Lobby.Spread();
    }

    private void ShowRipeTree(bool isRipe) => Panel.Tree.DotPage.SelectedIndex = Panel.Tree.RipePage.SelectedIndex = isRipe ? 1 : 0;

    private void ShowLevel() => Panel.Tree.Level.SetVar("value", QMLocalDataCtrl.Instance.CurLevel.ToString(CultureInfo.InvariantCulture));
}

public sealed class MoneyUICtrl() : ScreenCtrl<MoneyUI>(UICtrlMsg.MoneyOpen, UICtrlMsg.MoneyClose)
{
    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, OpenUI);
    }
}
