using static Quillmoor.C503_redeem;

namespace Quillmoor;

/// <summary>Shows the credits and what they are worth, and turns them into cash.</summary>
internal sealed class CreditPanel
{
    private readonly com_cashRedeem view;
    private double? shownCash;

    public CreditPanel(com_cashRedeem view)
    {
        this.view = view;
        UIUtil.OnFirstClick(view.Convert, Convert);
    }

    private static CommonUtil Account => CommonUtil.Instance;

    public void Refresh()
    {
        view.Credit.SetText(Account.GetCreditText());
        view.Cash.SetText(Account.GetLocalCashText());
        view.Currency.SetText(Account.GetCurrency());
        view.Convertible.SetText(Account.GetExchangeCreditCost());
        view.Value.SetText(Account.GetExchangeLocalValue().ToString("f2", CultureInfo.InvariantCulture));
        view.ValueCurrency.SetText(Account.GetCurrency());
        var cash = Account.GetLocalCash();
        if (cash > shownCash)
            Fly(shownCash.Value, cash);
        shownCash = cash;
    }

    private void Fly(double before, double now) => Account.ShowRewardTransition(new RewardTransitionData
    {
        Kind = RewardKind.other,
        From = before,
        To = now,
        Lifted = view.Cash,
        Other = new RewardTarget(
            view.Cash.LocalToRoot(Vector2.Zero), view.Cash, CommonIconMgr.GetCommonIconUrl("img_cash"),
            static value => value.ToString("f2", CultureInfo.InvariantCulture), null),
    });

    private static void Convert()
    {
        if (Account.CanExchangeCredit())
            CtrlDispatcher.Instance.Dispatch(CtrlMsg.RedeemConvertCredits);
        else
            Account.ShowTips(LangueText.GetText("NOT ENOUGH COINS"));
    }
}
