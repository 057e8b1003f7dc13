/*
 * Carries a key and its values in public fields, where the type of the argument selects the field
 * to set. For example, new MsgArgs("a", 5).SetValue2("x") sets int1Value to 5 and string2Value to
 * "x", while the other numbers stay 0.
 */
namespace Quillmoor;

/// <summary>A message payload: a key with up to two values of each type.</summary>
public sealed class MsgArgs(string msg = "")
{
    public string msg = msg;
    public int int1Value, int2Value;
    public float float1Value, float2Value;
    public string string1Value = "", string2Value = "";

    public MsgArgs(string msg, int value) : this(msg) => SetValue1(value);

    public MsgArgs(string msg, float value) : this(msg) => SetValue1(value);

    public MsgArgs(string msg, string value) : this(msg) => SetValue1(value);

    public MsgArgs SetValue1(int value) => Set(ref int1Value, value);

    public MsgArgs SetValue1(float value) => Set(ref float1Value, value);

    public MsgArgs SetValue1(string value) => Set(ref string1Value, value);

    public MsgArgs SetValue2(int value) => Set(ref int2Value, value);

    public MsgArgs SetValue2(float value) => Set(ref float2Value, value);

    public MsgArgs SetValue2(string value) => Set(ref string2Value, value);

    /// <summary>
    /// Writes through the reference, so the field itself changes, and returns this same object to
    /// allow chained calls.
    /// </summary>
    private MsgArgs Set<T>(ref T place, T value)
    {
        place = value;
        return this;
    }
}
