/*
 * Shows the chosen offer with an e-mail form, and later the result. The offer is the controller's
 * Param, and its type decides what is drawn, what is checked and which request is sent. Confirm
 * either redeems or leads to the page for linking an account, and a finished link calls Confirm
 * again. The answer returns from RedeemCtrl as RedeemResult, shown here or as a toast.
 */
using static Quillmoor.C503_redeem;

namespace Quillmoor;

/// <summary>The last step of every redemption. Shows the chosen offer, asks for a made-up e-mail twice, and shows the result.</summary>
public sealed class RedeemLoginUI : BaseUI<com_login>
{
    private const int AccountPage = 1;
    private const int ResultPage = 2;

    private RedeemOffer Offer => Ctrl<RedeemLoginUICtrl>().Param;

    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnCreate()
    {
        Panel.Done.OnClick(RequestClose);
        Panel.Confirm.OnClick(Confirm);
        Panel.FirstAccount.OnClick(static () => Channel.Current.FacebookLogin());
        Panel.SecondAccount.OnClick(static () => Channel.Current.GoogleLogin());
    }

    protected override void OnOpen() => ShowOffer();

    protected override void OnLanguageChanged() => ShowOffer();

    protected override void AddListeners()
    {
        // Linking an account or a mobile number resumes the redemption without another press of
        // the button.
        CtrlDispatcher.AddListener(CtrlMsg.AccountBound, Confirm);
        CtrlDispatcher.AddListener(CtrlMsg.MobileBound, Confirm);
        CtrlDispatcher.AddListener(CtrlMsg.RedeemResult, ShowResult);
    }

    private void ShowOffer()
    {
        switch (Offer)
        {
            case GiftOffer gift:
                GiftCardItem.Show(Panel.Card, gift.Card);
                Panel.RewardPage.SelectedIndex = 0;
                break;
            case AmountOffer cash:
                PayPalCardItem.Show(Panel.Amount, cash.Card);
                Panel.RewardPage.SelectedIndex = 1;
                break;
            // Reached by SpecCoinOffer, which carries no amount, so the balance is read here.
            // Rounding does not pad: 12.3 stays 12.3, unlike the two fixed decimals of a cash
            // card.
            default:
                var account = CommonUtil.Instance;
                Panel.Coin.Amount.SetText(account.GetCurrency() + Math.Round(account.GetPPCoinLocalValue(), 2).ToString(CultureInfo.InvariantCulture));
                Panel.RewardPage.SelectedIndex = 2;
                break;
        }
    }

    /// <summary>Checks the form and sends the request. Also called after a platform account was linked, when the form may still be empty.</summary>
    private void Confirm()
    {
        var email = Panel.Email.Text;
        // The e-mail is checked first, and the offer only if the e-mail has no fault, so one tip
        // is shown at a time. The offer is checked on each attempt, as the balance may have
        // changed since the form opened.
        if ((AccountRules.FindEmailFault(email, Panel.EmailAgain.Text) ?? Offer.FindFault()) is { } fault)
            CommonUtil.Instance.ShowTips(LangueText.GetText(fault));
        else if (CommonUtil.Instance.IsPlatformLogin())
            Offer.Redeem(email);
        else
            Panel.PagePage.SelectedIndex = AccountPage;
    }

    private void ShowResult(string text)
    {
        Panel.Result.SetText(text);
        Panel.PagePage.SelectedIndex = ResultPage;
    }
}

public sealed class RedeemLoginUICtrl() : ScreenCtrl<RedeemLoginUI, RedeemOffer>(UICtrlMsg.RedeemLoginOpen, UICtrlMsg.RedeemLoginClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRedeem;

    protected override void AddListeners()
    {
        base.AddListeners();
        // While the form is open, its own ShowResult handles this message, and TellResult does
        // nothing.
        CtrlDispatcher.AddListener(CtrlMsg.RedeemResult, TellResult);
    }

    /// <summary>Shows the result as a toast if the player has closed the form.</summary>
    private void TellResult(string text)
    {
        if (View == null)
            CommonUtil.Instance.ShowTips(text);
    }
}
