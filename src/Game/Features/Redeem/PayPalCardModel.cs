namespace Quillmoor;

/// <summary>The amounts that the player can redeem from the cash balance.</summary>
public sealed class PayPalCardModel : BaseModel
{
    /// <summary>The id of the amount that the cash trial pays.</summary>
    public const int TrialId = -1;

    private static PayPalTrialModel Trial => Model<PayPalTrialModel>();

    public static IEnumerable<RedeemVO> GetCards()
    {
        var cards = RedeemVOModel.Instance.GetVOList();
        return Trial.CanRedeem() ? cards.Prepend(new RedeemVO { id = TrialId, amount = (int)Trial.FirstRedeemUsd, unit = "$" }) : cards;
    }
}
