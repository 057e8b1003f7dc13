namespace Quillmoor;

/// <summary>The content of a card: diamonds, cash or nothing. It is stored with the level, so that a restart brings the same cards.</summary>
public sealed class FlopPrize
{
    private const int Cash = 0;
    private const int Diamonds = 2;

    public int kind;
    public double amount;

    /// <summary>True if the player has turned the card and won the prize.</summary>
    public bool turned;

    /// <summary>The request that pays the cash.</summary>
    public C2S_update_spec_coin_data? request;

    public bool IsCash() => kind == Cash;

    public bool IsDiamonds() => kind == Diamonds;

    public string GetText() => IsDiamonds() ? amount.ToString("F2", CultureInfo.InvariantCulture) : ExchangeUtil.GetLocalMoneyText(amount, roundOff: false);

    /// <summary>Picks the kind by weights, and an amount that depends on the player's balances.</summary>
    public static FlopPrize Pick(float[] weights)
    {
        var kind = MathUtil.WeightedIndex(weights);
        if (kind == Diamonds)
            return new FlopPrize { kind = kind, amount = RewardUtil.DrawGameValue(RewardUtil.GetDiamondOutputRow()) };
        if (kind != Cash)
            return new FlopPrize { kind = kind };
        var (amount, source, field) = ExchangeUtil.GetPayPalReward(PayPalOutputType.Normal);
        return new FlopPrize { kind = kind, amount = amount, request = PlayerDataMgr.CreateCoinRequest("PP", amount, source, field).data };
    }

    /// <summary>Adds the prize to the payments, which the caller saves. Returns null for an empty card.</summary>
    public Payment? Win() => IsDiamonds() ? Payments.Instance.Add(Payment.Of((float)amount))
        : request != null ? Payments.Instance.Add(Payment.Of(new C2S_update_spec_coin { data = request }))
        : null;
}
