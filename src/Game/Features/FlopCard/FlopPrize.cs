namespace Quillmoor;

/// <summary>What a card hides: diamonds, cash or nothing.</summary>
internal sealed record FlopPrize(int Kind, double Amount, BaseVO? Row = null, string Field = "")
{
    private const int Cash = 0;
    private const int Diamonds = 2;

    public string Text => Kind == Diamonds ? Amount.ToString("F2", CultureInfo.InvariantCulture) : ExchangeUtil.GetLocalMoneyText(Amount, roundOff: false);

    public bool IsCash => Kind == Cash;

    public bool IsDiamonds => Kind == Diamonds;

    /// <summary>Draws the kind by weights and the amount by what the player already has.</summary>
    public static FlopPrize Draw(float[] weights)
    {
        var kind = MathUtil.WeightedIndex(weights);
        if (kind == Diamonds)
        {
            var row = RewardUtil.GetDiamondOutputRow();
            return new FlopPrize(kind, RewardUtil.DrawGameValue(row), row, nameof(DiamondOutputVO.GameValue));
        }
        if (kind != Cash)
            return new FlopPrize(kind, 0);
        var (amount, source, field) = ExchangeUtil.GetPayPalReward(PayPalOutputType.Normal);
        return new FlopPrize(kind, amount, source, field);
    }

    public Payment? Win() => IsDiamonds ? RewardUtil.WinDiamonds((float)Amount) : IsCash ? RewardUtil.WinCash(Amount, Row!, Field) : null;
}
