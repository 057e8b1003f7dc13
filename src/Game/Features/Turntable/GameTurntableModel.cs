namespace Quillmoor;

/// <summary>The prizes of the wheel, clockwise from the top.</summary>
public sealed class GameTurntableModel : BaseModel
{
    public const int Diamonds = 1;
    public const int Cash = 2;

    public IReadOnlyList<TurntableVO> Slots => TurntableVOModel.Instance.GetVOList();

    public int PickSlot() => MathUtil.WeightedIndex([.. Slots.Select(static slot => slot.Rate)]);

    /// <summary>Saves the prize of a slot as won, before the wheel stops there.</summary>
    public Payment? Win(int index) => Slots[index] switch
    {
        { Type: Diamonds, TurbValue: var amount } => RewardUtil.WinDiamonds(amount),
        { Type: Cash, TurbValue: var amount } => RewardUtil.WinCash(amount),
        _ => null,
    };
}
