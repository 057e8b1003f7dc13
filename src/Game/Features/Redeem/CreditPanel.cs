using static Quillmoor.C503_redeem;

namespace Quillmoor;

/// <summary>Shows the credits and their value, and exchanges them for cash.</summary>
internal sealed class CreditPanel
{
    private readonly com_cashRedeem view;
    private readonly ShownBalance cash;
    private double? shownCash;

    public CreditPanel(com_cashRedeem view)
    {
        this.view = view;
        cash = new ShownBalance(view.Cash, Account.GetLocalCash, static value => value.ToString("f2", CultureInfo.InvariantCulture));
        UIUtil.OnFirstClick(view.Convert, Convert);
    }

    private static CommonUtil Account => CommonUtil.Instance;

    public void Refresh()
    {
        view.Credit.SetText(Account.GetCreditText());
        view.Currency.SetText(Account.GetCurrency());
        view.Convertible.SetText(Account.GetExchangeCreditCost());
        view.Value.SetText(Account.GetExchangeLocalValue().ToString("f2", CultureInfo.InvariantCulture));
        view.ValueCurrency.SetText(Account.GetCurrency());
        if (Account.GetLocalCash() > shownCash)
            Fly(shownCash.Value);
        shownCash = Account.GetLocalCash();
        cash.Refresh();
    }

    private void Fly(double from) => Account.ShowRewardTransition(new RewardTransitionData
    {
        Kind = RewardKind.other,
        From = from,
        To = Account.GetLocalCash(),
        Balance = cash,
        Lifted = view.Cash,
        Other = new RewardTarget(view.Cash.LocalToRoot(Vector2.Zero), CommonIconMgr.GetCommonIconUrl("img_cash"), null),
    });

    private static void Convert()
    {
        if (Account.CanExchangeCredit())
            CtrlDispatcher.Instance.Dispatch(CtrlMsg.RedeemConvertCredits);
        else
            Account.ShowTips(LangueText.GetText("NOT ENOUGH COINS"));
    }
}
