/*
 * Runs the redeem screen with its three tabs. The selected index of the panel is the only record
 * of the current page, and Refresh redraws just that page from the models and the account.
 * Messages about balances, offers and info all lead to Refresh. After opening, the controller
 * dispatches RedeemOpened, on which RedeemCtrl loads offers and records, so the first drawing may
 * still lack cards.
 */
using static Quillmoor.C503_redeem;

namespace Quillmoor;

/// <summary>
/// The numbers are the page indexes of the panel and are also cast to GiftWalletKind. Both enums
/// must keep the same order.
/// </summary>
public enum RedeemPage
{
    gift = 0,
    paypal = 1,
    cash = 2,
}

/// <summary>Three pages: gift cards for credits, amounts from the cash balance, and cash for credits.</summary>
public sealed class RedeemUI : BaseUI<com_redeem>
{
    /// <summary>
    /// Set in OnCreate, before any Refresh can reach the cash page.
    /// </summary>
    private CreditPanel credits = null!;

    private static CommonUtil Account => CommonUtil.Instance;

    private RedeemPage Page => (RedeemPage)Panel.PagePage.SelectedIndex;

    protected override void OnConfig(UIInfo info) => info.SetPopup(animated: false);

    protected override void OnCreate()
    {
        credits = new CreditPanel(Panel.Cash);
        // The page is read at the click. For example, paypal has the value 1 and opens the wallet
        // with palPayCard.
        Panel.Records.OnClick(() => UICtrlDispatcher.Dispatch(UICtrlMsg.GiftWalletOpen, (GiftWalletKind)Page));
        Panel.GiftTab.OnClick(() => ShowPage(RedeemPage.gift));
        Panel.CardTab.OnClick(() => ShowPage(RedeemPage.paypal));
        Panel.CashTab.OnClick(() => ShowPage(RedeemPage.cash));
    }

    protected override void OnOpen() => ShowPage(Ctrl<RedeemUICtrl>().Param ?? RedeemPage.gift);

    protected override void OnLanguageChanged() => Refresh();

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.InfoUpdated, Refresh);
        CtrlDispatcher.AddListener(CtrlMsg.RedeemGiftsReady, Refresh);
        CtrlDispatcher.AddListener(CtrlMsg.RedeemPayPalChanged, Refresh);
        ModelDispatcher.AddListener(ModelMsg.CreditChanged, Refresh);
        ModelDispatcher.AddListener(ModelMsg.UsdChanged, Refresh);
    }

    private void ShowPage(RedeemPage page)
    {
        // The index must change first, because Refresh reads the page from it.
        Panel.PagePage.SelectedIndex = (int)page;
        Refresh();
    }

    private void Refresh()
    {
        switch (Page)
        {
            case RedeemPage.gift:
                ShowGifts(Panel.Gifts, Model<GiftCardModel>());
                // ShowNewest takes the first record, and WalletRecord.Of keeps the order of its
                // source, so the newest record has to come first there.
                ShowNewest(WalletRecord.Of(Account.GetInfo().gifts));
                break;
            case RedeemPage.paypal:
                ShowCards(Panel.Cards);
                ShowNewest(WalletRecord.Of(Account.GetInfo().redeem_cashes));
                break;
            default:
                credits.Refresh();
                break;
        }
    }

    private static void ShowGifts(com_giftRedeem page, GiftCardModel gifts)
    {
        page.Credit.SetText(Account.GetCreditText());
        // This is the country of the last gift request, which becomes US after the fallback. The
        // PayPal page shows the account's own country instead.
        page.Flag.Url = CommonIconMgr.GetNationIconUrl(gifts.CountryCode);
        page.Country.SetText(gifts.CountryCode);
        // Cards is null until the server has answered, and the list is then drawn empty.
        page.Cards.ShowRows<GiftCardItem>(gifts.Cards ?? []);
    }

    private static void ShowCards(com_payPalRedeem page)
    {
        page.Currency.SetText(Account.GetCurrency());
        page.Cash.SetText(Account.GetLocalCashText());
        page.Flag.Url = CommonIconMgr.GetNationIconUrl(Account.GetCountry());
        page.Country.SetText(Account.GetCountry());
        page.Cards.ShowRows<PayPalCardItem>(PayPalCardModel.GetCards());
    }

    /// <summary>Shows the newest redemption on the button of the wallet.</summary>
    private void ShowNewest(List<WalletRecord> records) => Panel.Records.Title = records.Count > 0 ? records[0].Title : LangueText.GetText("GIFT WALLET");
}

/// <summary>Opens the redeem screen if the server shows the cash features.</summary>
public sealed class RedeemUICtrl() : ScreenCtrl<RedeemUI, RedeemPage?>(UICtrlMsg.RedeemOpen, UICtrlMsg.RedeemClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRedeem;

    public override void OpenUI()
    {
        if (!CommonUtil.Instance.CanOpenGifts())
            return;
        base.OpenUI();
        // Dispatched on each opening. RedeemCtrl.Load ignores it once cards are stored.
        CtrlDispatcher.Dispatch(CtrlMsg.RedeemOpened);
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddListener(CtrlMsg.ReLoginDone, LoadAgain);
    }

    /// <summary>Requests the offers again, because the answer may have been lost with the connection.</summary>
    private void LoadAgain()
    {
        // Without an open screen nothing is requested, since the next opening dispatches the
        // message anyway.
        if (View != null)
            CtrlDispatcher.Dispatch(CtrlMsg.RedeemOpened);
    }
}
