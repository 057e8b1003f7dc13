using System.Reflection;
using System.Text.Json.Serialization;

namespace Quillmoor;

/// <summary>Columns of a table: the public fields of its row class. Fields of base classes come first, the value of a setting last.</summary>
internal static class RowColumns
{
    public static IEnumerable<FieldInfo> Of(Type row) => row.GetFields(BindingFlags.Public | BindingFlags.Instance)
        .Where(field => IsColumn(row, field) && !field.IsDefined(typeof(JsonIgnoreAttribute)))
        .OrderBy(static field => field.Name == VOFieldName.staticValue)
        .ThenBy(static field => Depth(field.DeclaringType));

    public static string NameOf(FieldInfo field) => field.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? field.Name;

    private static bool IsColumn(Type row, FieldInfo field) => field.Name switch
    {
        VOFieldName.key => row.IsSubclassOf(typeof(KeyVO)),
        VOFieldName.staticKey or VOFieldName.staticValue => row.IsSubclassOf(typeof(StaticVO)),
        _ => true,
    };

    private static int Depth(Type? type) => type == null ? 0 : Depth(type.BaseType) + 1;
}
