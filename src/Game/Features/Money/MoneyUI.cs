using static Quillmoor.G002_basicInfo;

namespace Quillmoor;

/// <summary>The row of balances and buttons above the board.</summary>
public sealed class MoneyUI : BaseUI<com_basicInfo>
{
    private const string DiamondKey = PlayerDataMgr.KeyPrefix + nameof(Preferences.diamond);
    private const double ServerPatience = 5;
    private float diamondsPlace;
    private int treeDot, cardDot;
    private bool hasCashChanged;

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
        ButtonRow.Lobby.Add(Panel.Tree, Panel.Free, Panel.Sign, Panel.Spin, Panel.Invite);
        CtrlDispatcher.Dispatch(CtrlMsg.RewardTargets, new TargetRegistration
        {
            Diamond = new RewardDisplay(Panel.Diamonds, Panel.Diamonds.FlyTarget, Panel.Diamonds.Amount, AssetLoader.SyncLoadTexture("Texture/Icon/icon_diamond"),
                static value => value.ToString("F2", CultureInfo.InvariantCulture)),
            Cash = new RewardDisplay(Panel.Cash, Panel.Cash.FlyTarget, Panel.Cash.Amount, ExchangeUtil.GetCountryIcon(slot: 1),
                static value => ExchangeUtil.GetLocalMoneyText(value, roundOff: false)),
            HeaderName = UIName,
        });
        treeDot = RedSpotMgr.Instance.AddRedSpot(UICtrlMsg.DiamondTreeRipeChanged, DiamondTreeCtrl.Instance.IsTreeReady, ShowRipeTree);
        cardDot = RedSpotMgr.Instance.AddRedSpot(UICtrlMsg.CardBadgeChanged_Vell, ExchangeRed_Vell.CheckAllCard, isReady => Panel.Cash.Dot.Visible = isReady);
    }

    protected override void OnOpen()
    {
        Panel.Cash.Picture.Texture = ExchangeUtil.GetCountryIcon(slot: 1);
        ShowBalances();
        ShowButtons();
        ShowLevel();
    }

    protected override void AddListeners()
    {
        ModelDispatcher.AddListener(ModelMsg.SpecCoinChanged, ShowCash);
        DataDispatcher.AddListener(DiamondKey, ShowDiamonds);
        CtrlDispatcher.AddListener(CtrlMsg.GiftsSwitchChanged, ShowButtons);
        CtrlDispatcher.AddListener(CtrlMsg.RewardAnimEnded, ShowPaid);
        UICtrlDispatcher.AddListener(UICtrlMsg.LevelChanged, ShowLevel);
    }

    protected override void OnClose()
    {
        RedSpotMgr.Instance.RemoveRedSpot(treeDot);
        RedSpotMgr.Instance.RemoveRedSpot(cardDot);
    }

    private static void OpenOnClick(UIButton button, Msg message) => OnLoggedClick(button, () => UICtrlDispatcher.Dispatch(message));

    private static void OnLoggedClick(UIButton button, Action open) => button.OnClick(() =>
    {
        CoreSDK.Current.LogNormal(EventNames.newbyear_loss, EventNames.lc_game_main_click);
        open();
    });

    private void ShowBalances()
    {
        ShowCash();
        ShowDiamonds();
    }

    /// <summary>A reward that flies there counts the number itself.</summary>
    private void ShowCash()
    {
        hasCashChanged = GameFlags.Instance.IsRewardAnimPlaying;
        if (!hasCashChanged)
            Panel.Cash.Amount.SetText(ExchangeUtil.GetLocalMoneyText(PlayerDataMgr.Instance.ExpectedPPCoin, roundOff: false));
    }

    /// <summary>The cash that has flown there may still be on its way from a slow server.</summary>
    private void ShowPaid()
    {
        ShowDiamonds();
        if (hasCashChanged)
            ShowCash();
        else
            Panel.After(ServerPatience, ShowCash);
    }

    private void ShowButtons()
    {
        var isGiftsOn = Model<InfoModel>().IsGiftsOn;
        if (isGiftsOn)
            StatisticCtrl.RecordPayPalHomepage();
        Panel.Cash.Visible = Panel.Spin.Visible = Panel.Diamonds.Touchable = isGiftsOn;
        Panel.Invite.Visible = CommonUtil.Instance.IsMoneyFeatureOn();
        Panel.Diamonds.X = isGiftsOn ? diamondsPlace : Panel.Cash.X;
        ButtonRow.Lobby.Spread();
    }

    private void ShowDiamonds() => Panel.Diamonds.Amount.SetText(PlayerDataMgr.Instance.diamond.ToString("F2", CultureInfo.InvariantCulture));

    private void ShowRipeTree(bool isRipe) => Panel.Tree.DotPage.SelectedIndex = Panel.Tree.RipePage.SelectedIndex = isRipe ? 1 : 0;

    private void ShowLevel() => Panel.Tree.Level.SetText(QMLocalDataCtrl.Instance.CurLevel.ToString(CultureInfo.InvariantCulture));
}

public sealed class MoneyUICtrl() : ScreenCtrl<MoneyUI>(UICtrlMsg.MoneyOpen, UICtrlMsg.MoneyClose)
{
    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, OpenUI);
    }
}
