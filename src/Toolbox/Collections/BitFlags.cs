namespace Quillmoor;

/// <summary>A fixed number of flags.</summary>
public sealed class BitFlags(int length, bool defaultValue = false)
{
    private readonly BitArray bits = new(length, defaultValue);

    public bool AllSet => bits.HasAllSet();

    public bool AnySet => bits.HasAnySet();

    public void Set(int index, bool value) => bits[index] = value;

    public void SetLast(int count, bool value)
    {
        for (var i = bits.Length - count; i < bits.Length; i++)
            bits[i] = value;
    }
}
