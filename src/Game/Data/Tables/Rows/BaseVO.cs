namespace Quillmoor;

public enum VOIdentifyType : byte
{
    None = 0,
    Base = 1,
    All = 2,
    Local = 3,
    Client = 4,
    Server = 5,
}

/// <summary>Says in which document a table lies. Without it the table is in the one that the server may replace.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TableAttribute(VOIdentifyType kind) : Attribute
{
    public VOIdentifyType Kind => kind;
}

/// <summary>
/// A row of a table under content/Tables. Its public fields are the columns: the build checks the tables against them. A column may be
/// left out only where its field can be null.
/// </summary>
public abstract partial class BaseVO
{
    public int id;
    public string? key;
    public string? staticKey;
    public object? staticValue;
}

/// <summary>A row that is also found by its text key.</summary>
public abstract class KeyVO : BaseVO;

/// <summary>A single named setting.</summary>
public abstract class StaticVO : BaseVO;
