using System.Reflection;

namespace Quillmoor.ContentPacker;

public sealed record Column(string Name, Type Type, bool MayBeMissing);

/// <summary>A table as its row class declares it.</summary>
public sealed record Table(string Name, bool IsLocal, IReadOnlyList<Column> Columns)
{
    /// <summary>The columns with the languages of a text, if it is a table of texts.</summary>
    public IReadOnlyList<string> Languages { get; private init; } = [];

    public static readonly IReadOnlyList<Table> All =
    [
        .. typeof(BaseVO).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(BaseVO)) && !type.IsAbstract)
            .Select(Of).OrderBy(table => table.Name, StringComparer.Ordinal),
    ];

    private static Table Of(Type row) => new(
        row.Name[..^"VO".Length],
        row.GetCustomAttribute<TableAttribute>()?.Kind == VOIdentifyType.Local,
        [.. RowColumns.Of(row).Select(ColumnOf)])
    {
        Languages = row.IsSubclassOf(typeof(BaseLangueVO))
            ? [.. RowColumns.Of(row).Where(field => field.DeclaringType != typeof(BaseVO)).Select(RowColumns.NameOf)]
            : [],
    };

    private static Column ColumnOf(FieldInfo field) => new(
        RowColumns.NameOf(field),
        field.FieldType,
        field.DeclaringType != typeof(BaseVO) && new NullabilityInfoContext().Create(field).ReadState == NullabilityState.Nullable);
}
