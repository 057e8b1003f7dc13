namespace Quillmoor;

/// <summary>Up to 64 flags in a number. Each change answers the new number.</summary>
public sealed class FlagSet64(long flag = 0)
{
    public long Value { get; set; } = flag;

    public long Add(long bits) => Value |= bits;

    public long Remove(long bits) => Value &= ~bits;

    public long Modify(bool remove, long bits) => remove ? Remove(bits) : Add(bits);

    /// <summary>Whether any of the bits is set.</summary>
    public bool Has(long bits) => (Value & bits) != 0;
}
