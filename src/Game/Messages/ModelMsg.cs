/*
 * Declares the messages that announce changed balances; none carries the new value, so a listener
 * has to read it elsewhere.
 */
namespace Quillmoor;

/// <summary>Changed balances, on <see cref="ModelDispatcher"/>.</summary>
public static class ModelMsg
{
    public static readonly Msg UsdChanged = new(1);
    public static readonly Msg CreditChanged = new(2);
    public static readonly Msg GPCardRewardEnded = new(3);
    public static readonly Msg SpecCoinChanged = new(4);
}
