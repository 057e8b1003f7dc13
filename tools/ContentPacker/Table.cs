using System.Reflection;
using System.Text.Json.Serialization;

namespace Quillmoor.ContentPacker;

public sealed record Column(string Name, Type Type, bool MayBeMissing);

/// <summary>A table as its row class declares it.</summary>
public sealed record Table(string Name, bool IsLocal, IReadOnlyList<Column> Columns)
{
    public static readonly IReadOnlyList<Table> All =
    [
        .. typeof(BaseVO).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(BaseVO)) && !type.IsAbstract)
            .Select(Of).OrderBy(table => table.Name, StringComparer.Ordinal),
    ];

    private static Table Of(Type row) => new(
        row.Name[..^"VO".Length],
        row.GetCustomAttribute<TableAttribute>()?.Kind == VOIdentifyType.Local,
        [.. row.GetFields(BindingFlags.Public | BindingFlags.Instance).Where(field => IsColumn(row, field)).Select(ColumnOf)]);

    private static bool IsColumn(Type row, FieldInfo field) => field.Name switch
    {
        nameof(BaseVO.key) => row.IsSubclassOf(typeof(KeyVO)),
        nameof(BaseVO.staticKey) or nameof(BaseVO.staticValue) => row.IsSubclassOf(typeof(StaticVO)),
        _ => true,
    };

    private static Column ColumnOf(FieldInfo field) => new(
        field.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? field.Name,
        field.FieldType,
        field.DeclaringType != typeof(BaseVO) && new NullabilityInfoContext().Create(field).ReadState == NullabilityState.Nullable);
}
