using System.Reflection;
using System.Text.RegularExpressions;

namespace Quillmoor.ContentPacker;

public sealed record Column(string Name, Type Type, bool MayBeMissing);

/// <summary>A table, as defined by its row class.</summary>
public sealed partial record Table(string Name, bool IsLocal, IReadOnlyList<Column> Columns)
{
    /// <summary>The columns with translations, if this is a table of texts.</summary>
    public IReadOnlyList<string> Languages { get; private init; } = [];

    /// <summary>Types of the settings that the game reads. They are taken from its source code, because the game is built after this tool.</summary>
    private static readonly Dictionary<(string Table, string Name), Type> AllSettings = ReadSettings();

    public static readonly IReadOnlyList<Table> All =
    [
        .. typeof(BaseVO).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(BaseVO)) && !type.IsAbstract)
            .Select(Of).OrderBy(table => table.Name, StringComparer.Ordinal),
    ];

    /// <summary>Returns the type of a setting, or null if the game has none with this name.</summary>
    public Type? SettingType(string name) => AllSettings.GetValueOrDefault((Name, name));

    private static Table Of(Type row) => new(
        row.Name[..^"VO".Length],
        row.GetCustomAttribute<TableAttribute>()?.Kind == VOIdentifyType.Local,
        [.. RowColumns.Of(row).Select(ColumnOf)])
    {
        Languages = row.IsSubclassOf(typeof(BaseLangueVO))
            ? [.. RowColumns.Of(row).Where(field => field.DeclaringType != typeof(BaseVO)).Select(RowColumns.NameOf)]
            : [],
    };

    private static Dictionary<(string Table, string Name), Type> ReadSettings()
    {
        using var source = new StreamReader(typeof(Table).Assembly.GetManifestResourceStream("SettingKeys.cs")!);
        var table = "";
        var settings = new Dictionary<(string Table, string Name), Type>();
        foreach (Match found in Declarations().Matches(source.ReadToEnd()))
        {
            if (found.Groups[1].Success)
                table = found.Groups[1].Value;
            else
                settings[(table, found.Groups[3].Value)] = TypeOf(found.Groups[2].Value);
        }
        return settings;
    }

    private static Type TypeOf(string word) => word switch
    {
        "int" => typeof(int),
        "float" => typeof(float),
        "bool" => typeof(bool),
        "string" => typeof(string),
        _ when word.EndsWith("[]", StringComparison.Ordinal) => TypeOf(word[..^2]).MakeArrayType(),
        _ => typeof(object),
    };

    [GeneratedRegex(@"class (\w+)VOStatic|public static (\S+) (\w+) =>")]
    private static partial Regex Declarations();

    private static Column ColumnOf(FieldInfo field) => new(
        RowColumns.NameOf(field),
        field.FieldType,
        field.DeclaringType != typeof(BaseVO) && new NullabilityInfoContext().Create(field).ReadState == NullabilityState.Nullable);
}
