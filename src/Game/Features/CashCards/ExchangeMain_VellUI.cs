using static Quillmoor.NM_paypal;

namespace Quillmoor;

/// <summary>The list of cash cards: cards in progress, the next card and the golden card.</summary>
public sealed class ExchangeMain_VellUI : BaseUI<com_paypal>
{
    private const string VipKey = PlayerDataMgr.KeyPrefix + nameof(Preferences.vipCardFinish);
    private ListRows<CashCardItem>? rows;
    private TimerTask timer = null!;

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.Top;
        info.DisableSceneRaycast = true;
        info.Sound = UIInfo.PopupSound;
    }

    protected override void OnCreate()
    {
        Panel.Rules.OnClick(ShowRules);
        Panel.Balance.Icon.Texture = ExchangeUtil.GetCountryIcon(slot: 1);
    }

    protected override void OnOpen()
    {
        Player.openExchange_VellUICount++;
        ShowCards();
        ShowCash();
        timer = TimerUtil.GetTimer().AddLoopTimer(1, _ => Tick());
    }

    protected override void OnClose() => timer.Remove();

    protected override void AddListeners()
    {
        ModelDispatcher.AddListener(ModelMsg.SpecCoinChanged, ShowCash);
        DataDispatcher.AddListener(VipKey, ShowCards);
        UICtrlDispatcher.AddListener(UICtrlMsg.CardBadgeChanged_Vell, ShowCards);
    }

    /// <summary>Returns all cards in progress and one more. The golden card is last until it is done.</summary>
    public static List<CardData> GetVisibleCards()
    {
        var isVipOpen = !Player.vipCardFinish && !Exchange_VellModel.IsVipCardDone;
        var cards = Exchange_VellModel.Cards.Where(row => isVipOpen || !ExchangeUtil.IsPayPalGold(row))
            .Select(CardUtil_Vell.GetCardData).OfType<CardData_Vell>().ToList();
        var count = Math.Min(cards.Count, 1 + cards.Count(static card => card.IsExchangeState()) + (isVipOpen ? 1 : 0));
        if (count < cards.Count && isVipOpen && CardUtil_Vell.GetCardData(Exchange_VellModel.VipCard) is { } vip)
        {
            cards.Remove(vip);
            cards.Add(vip);
        }
        // A card that can be bought again may come before cards in progress.
        for (var last = cards.Count - 1; cards.Count > count; last--)
            if (!cards[last].IsExchangeState() && !ExchangeUtil.IsPayPalGold(cards[last].VO!))
                cards.RemoveAt(last);
        var visible = cards.ToList<CardData>();
        if (Player.cardData_old.IsExchangeState())
            visible.Insert(0, Player.cardData_old);
        return visible;
    }

    private void ShowRules()
    {
        if (SubUIs.Count == 0 && OpenSubUI("Rules", nameof(com_exchangeRule), fitScreen: true) is { Panel: com_exchangeRule rules })
            rules.Close.OnClick(CloseAllSubUI);
    }

    private void ShowCards() => rows = Panel.Cards.ShowRows<CashCardItem>(GetVisibleCards());

    private void ShowCash()
    {
        Panel.Balance.Cash.SetText(ExchangeUtil.GetLocalMoneyText());
        Panel.Cards.Refresh();
    }

    private void Tick()
    {
        foreach (var row in rows!.Items)
            row.Tick();
    }
}

public sealed class ExchangeMain_VellUICtrl() : GuidedScreenCtrl<ExchangeMain_VellUI>(UICtrlMsg.ExchangeMain_VellOpen, UICtrlMsg.ExchangeMain_VellClose)
{
    public override void OpenUI()
    {
        base.OpenUI();
        CoreSDK.Current.LogNormal(EventNames.newbyear_loss, EventNames.lc_game_exchange_open);
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        ExchangeRed_Vell.Init();
    }
}
