/*
 * Draws the two kinds of offer cards, gift cards and cash amounts. Each item passes its data to a
 * static Show method, which RedeemLoginUI also calls to repeat the chosen card on its form. A
 * click wraps the data in a GiftOffer or AmountOffer and opens that form.
 */
using static Quillmoor.C503_redeem;

namespace Quillmoor;

/// <summary>A gift card on offer.</summary>
internal sealed class GiftCardItem : BaseItem<com_card, DiamondCardData>
{
    /// <summary>The look of the price for each kind of shop.</summary>
    private static readonly Dictionary<string, int> Groups = new()
    {
        ["Xbox Live"] = 0,
        ["Amazon"] = 0,
        ["PayPal"] = 1,
        ["Google play"] = 1,
        ["iTunes"] = 1,
        ["Playstation Network"] = 2,
        ["Steam Wallet"] = 2,
    };

    public static void Show(com_card view, DiamondCardData card)
    {
        view.Currency.SetText(card.currency);
        view.Amount.SetText(card.amount);
        view.Buy.Price.SetText(card.credit);
        // A provider that is missing or not in Groups still gets its texts, but both pages stay as
        // they are.
        if (!Groups.TryGetValue(card.provider ?? "", out var group))
            return;
        // The page is chosen by the provider's name, so the layout needs a page named after each
        // key of Groups.
        view.ProviderPage.SelectedPage = card.provider!;
        view.Buy.ProviderPage.SelectedIndex = group;
    }

    public override void Refresh() => Show(View!, Data);

    protected override void OnCreate() => View!.OnClick(() => UICtrlDispatcher.Dispatch(UICtrlMsg.RedeemLoginOpen, new GiftOffer(Data)));
}

/// <summary>An amount that the player can redeem from the cash balance.</summary>
internal sealed class PayPalCardItem : BaseItem<com_payPal, RedeemVO>
{
    private const string Offer = "reach [color=#FFFF00]{0}[/color] to cash out to paypal";

    public static void Show(com_payPal view, RedeemVO card)
    {
        var account = CommonUtil.Instance;
        // With a rate of 1.5, an amount of 10 is shown as 15.00, whatever the culture of the
        // device.
        var value = (account.GetUsdRate() * card.amount).ToString("F2", CultureInfo.InvariantCulture);
        view.KindPage.SelectedIndex = card.id == PayPalCardModel.TrialId ? 1 : 0;
        view.Offer.SetText(LangueText.GetText(Offer).Replace("{0}", account.GetCurrency() + value));
    }

    public override void Refresh() => Show(View!, Data);

    protected override void OnCreate() => View!.OnClick(() => UICtrlDispatcher.Dispatch(UICtrlMsg.RedeemLoginOpen, new AmountOffer(Data)));
}
