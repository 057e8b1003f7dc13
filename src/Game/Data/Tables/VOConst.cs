namespace Quillmoor;

public static class VOConst
{
    /// <summary>The kinds of row.</summary>
    public const string Base = "Base";
    public const string BaseLangue = "BaseLangue";

    /// <summary>As long as the time that names a version.</summary>
    public const string EmptyVersion = "00000000000000";

    /// <summary>What a new table begins with.</summary>
    public static readonly IReadOnlyList<string> DefaultHeadFields =
        [VOFieldName.id, VOFieldName.key, VOFieldName.keyDesc, VOFieldName.desc];
}

/// <summary>A cell with the name of its column or row.</summary>
public readonly record struct VOKeyValue(string Key, object? Value);
