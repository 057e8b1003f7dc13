namespace Quillmoor;

/// <summary>The prizes of the wheel, clockwise from the top.</summary>
public sealed class GameTurntableModel : BaseModel
{
    public const int Diamonds = 1;
    public const int Cash = 2;

    public IReadOnlyList<TurntableVO> Slots => TurntableVOModel.Instance.GetVOList();

    public int PickSlot() => MathUtil.WeightedIndex([.. Slots.Select(static slot => slot.Rate)]);

    public void GrantPrize(int index)
    {
        var amount = Slots[index].TurbValue;
        switch (Slots[index].Type)
        {
            case Diamonds:
                RewardUtil.GiveDiamonds(amount);
                break;
            case Cash:
                RewardUtil.GiveCash(amount);
                break;
        }
    }
}
