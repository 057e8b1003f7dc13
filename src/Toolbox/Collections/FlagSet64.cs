namespace Quillmoor;

/// <summary>Up to 64 flags in a number. The methods that change it return the new value.</summary>
public sealed class FlagSet64(long flag = 0)
{
    public long Value { get; set; } = flag;

    public long Add(long bits) => Value |= bits;

    public long Remove(long bits) => Value &= ~bits;

    public long Modify(bool remove, long bits) => remove ? Remove(bits) : Add(bits);

    /// <summary>Returns true if at least one of the bits is set.</summary>
    public bool Has(long bits) => (Value & bits) != 0;
}
