using static Quillmoor.C503_redeem;

namespace Quillmoor;

/// <summary>Shows the credits and what they are worth, and turns them into cash.</summary>
internal sealed class CreditPanel
{
    private readonly com_cashRedeem view;

    public CreditPanel(com_cashRedeem view)
    {
        this.view = view;
        view.Convert.OnClick(Convert);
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
    }

    private static void Convert()
    {
        if (Account.CanExchangeCredit())
            CtrlDispatcher.Instance.Dispatch(CtrlMsg.RedeemConvertCredits);
        else
            Account.ShowTips(LangueText.GetText("NOT ENOUGH DIAMONDS"));
    }
}
