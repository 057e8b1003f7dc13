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

/// <summary>Selects the document of a table. A table without this attribute is in the document that the server can replace.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TableAttribute(VOIdentifyType kind) : Attribute
{
    public VOIdentifyType Kind => kind;
}

/// <summary>
/// A row of a table in content/Tables. Its public fields are the columns, and the build checks the tables against them. A row can omit a column
/// only if its field can be null. The build tool compiles this folder too, so row classes use no other code of the game. Put logic into a second
/// part of the class, as <c>TaskVO.cs</c> does.
/// </summary>
public abstract partial class BaseVO
{
    public int id;
    public string? key;
    public string? staticKey;
    public object? staticValue;
}

/// <summary>A row with a text key.</summary>
public abstract class KeyVO : BaseVO;

/// <summary>A single named setting.</summary>
public abstract class StaticVO : BaseVO;
