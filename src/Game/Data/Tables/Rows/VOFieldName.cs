namespace Quillmoor;

/// <summary>Names of columns that all tables share.</summary>
public static class VOFieldName
{
    public const string id = "id";
    public const string key = "key";
    public const string staticKey = "staticKey";
    public const string staticValue = "staticValue";
    public const string keyDesc = "keyDesc";
    public const string desc = "desc";
}
