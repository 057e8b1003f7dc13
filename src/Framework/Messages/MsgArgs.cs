namespace Quillmoor;

/// <summary>A key with up to two values, as the payload of a message.</summary>
public sealed class MsgArgs(string msg = "")
{
    public string msg = msg;
    public int int1Value, int2Value;
    public float float1Value, float2Value;
    public string string1Value = "", string2Value = "";
}
