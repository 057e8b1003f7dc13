namespace Quillmoor;

public static class VOConst
{
    public const string Base = "Base";
    public const string BaseLangue = "BaseLangue";

    /// <summary>Version of a document without tables. Has the same length as a real version, which is a date with a time.</summary>
    public const string EmptyVersion = "00000000000000";

    /// <summary>Columns of a new table.</summary>
    public static readonly IReadOnlyList<string> DefaultHeadFields =
        [VOFieldName.id, VOFieldName.key, VOFieldName.keyDesc, VOFieldName.desc];
}

/// <summary>A cell and the name of its column or row.</summary>
public readonly record struct VOKeyValue(string Key, object? Value);
