namespace Quillmoor;

/// <summary>Changed balances, on <see cref="ModelDispatcher"/>.</summary>
public static class ModelMsg
{
    public const uint UsdChanged = 1;
    public const uint CreditChanged = 2;
    public const uint GPCardRewardEnded = 3;
    public const uint SpecCoinChanged = 4;
}
