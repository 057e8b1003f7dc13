using System.Text;
using System.Text.Json;
using Quillmoor.Protocol;

namespace Quillmoor.ContentPacker;

/// <summary>Checks the tables and writes them to two encrypted files.</summary>
public sealed class TablePacker
{
    private const int WheelSlots = 8;
    private readonly string folder;
    private readonly HashSet<string> textKeys = [];

    public TablePacker(string folder)
    {
        this.folder = folder;
        foreach (var file in Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal))
            if (Table.All.All(table => table.Name + ".json" != Path.GetFileName(file)))
                Errors.Add(new ContentError(file, 1, "no row class of the game belongs to this table"));
    }

    public List<ContentError> Errors { get; } = [];

    /// <summary>Texts without a translation in some language.</summary>
    public List<ContentError> Untranslated { get; } = [];

    /// <summary>Writes one of the files, unless a table has errors. Pack the local one first, because the other one refers to its texts.</summary>
    public void Pack(string target, bool local)
    {
        using var text = new MemoryStream();
        using (var writer = new Utf8JsonWriter(text))
        {
            writer.WriteStartObject();
            foreach (var table in Table.All.Where(table => table.IsLocal == local))
            {
                writer.WriteStartArray(table.Name);
                foreach (var row in Read(table))
                    row.WriteTo(writer);
                writer.WriteEndArray();
            }
            writer.WriteEndObject();
        }
        if (Errors.Count > 0)
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(target))!);
        File.WriteAllText(target, Base64Util.Encode(AesUtil.Encrypt(Encoding.UTF8.GetString(text.ToArray()))));
    }

    private List<JsonElement> Read(Table table)
    {
        var rows = new List<JsonElement>();
        var file = Path.Combine(folder, table.Name + ".json");
        if (!File.Exists(file))
        {
            Errors.Add(new ContentError(file, 1, "the table is missing"));
            return rows;
        }
        try
        {
            var seen = new HashSet<string>();
            var gaps = new LanguageGaps(file);
            JsonRows.Read(File.ReadAllBytes(file), (line, row) =>
            {
                rows.Add(row);
                Errors.AddRange(Check(table, row, seen).Select(fault => new ContentError(file, line, $"row {rows.Count}: {fault}")));
                if (table.Name == nameof(LangueVO)[..^2] && row.ValueKind == JsonValueKind.Object && row.TryGetProperty(nameof(BaseVO.key), out var key))
                    textKeys.Add(key.ToString());
                if (row.ValueKind == JsonValueKind.Object)
                    gaps.Add(line, $"row {rows.Count}", table.Languages.Where(language => !row.TryGetProperty(language, out _)));
            });
            Untranslated.AddRange(gaps.Tell());
            if (FindGap(table, rows) is { } gap)
                Errors.Add(new ContentError(file, 1, gap));
        }
        catch (JsonException e)
        {
            Errors.Add(new ContentError(file, (int)(e.LineNumber + 1 ?? 1), e.Message));
        }
        return rows;
    }

    private IEnumerable<string> Check(Table table, JsonElement row, HashSet<string> seen)
    {
        if (row.ValueKind != JsonValueKind.Object)
        {
            yield return "is not a row";
            yield break;
        }
        var found = new HashSet<string>();
        foreach (var cell in row.EnumerateObject())
        {
            var column = table.Columns.FirstOrDefault(column => column.Name == cell.Name);
            if (column == null)
                yield return $"unknown column \"{cell.Name}\"";
            else if (!found.Add(cell.Name))
                yield return $"column \"{cell.Name}\" stands twice";
            else if (!Fits(cell.Value, column.Type))
                yield return $"column \"{cell.Name}\" is not a {NameOf(column.Type)}: {cell.Value.GetRawText()}";
            else if (cell.Name is nameof(BaseVO.id) or nameof(BaseVO.key) or nameof(BaseVO.staticKey) && !seen.Add(cell.Name + cell.Value.GetRawText()))
                yield return $"another row has the {cell.Name} {cell.Value.GetRawText()}";
        }
        foreach (var column in table.Columns)
            if (!column.MayBeMissing && !found.Contains(column.Name))
                yield return $"column \"{column.Name}\" is missing";
        if (table.Name == nameof(TaskVO)[..^2])
        {
            if (row.TryGetProperty(nameof(TaskVO.taskKey), out var task))
            {
                if (!TaskKeys.All.Contains(task.ToString()))
                    yield return $"nothing counts \"{task}\": TaskKeys.cs has all that tasks can count";
                else if (!textKeys.Contains(task.ToString()))
                    yield return $"Langue.json has no text \"{task}\"";
            }
            if (row.TryGetProperty(nameof(TaskVO.rewardType), out var reward) && reward.ToString() is not ("2" or "3"))
                yield return $"the server pays coins (2) or cash (3), no \"rewardType\" {reward}";
        }
        if (!found.Contains(nameof(BaseVO.staticKey)))
            yield break;
        var setting = row.GetProperty(nameof(BaseVO.staticKey)).ToString();
        if (table.SettingType(setting) is not { } type)
            yield return $"the game has no setting \"{setting}\"";
        else if (row.TryGetProperty(nameof(StaticVO.staticValue), out var value) && !Fits(value, type))
            yield return $"\"{setting}\" is not a {NameOf(type)}: {value.GetRawText()}";
    }

    /// <summary>Finds a level without a target score or with a lower one than the level before, or a wrong number of prizes on the wheel.</summary>
    private static string? FindGap(Table table, List<JsonElement> rows)
    {
        if (table.Name == nameof(TargetScoresVO)[..^2])
        {
            var targets = rows.Select(static row => (Level: JsonRows.Number(row, nameof(BaseVO.id)), Target: JsonRows.Number(row, nameof(TargetScoresVO.targetScores)))).Order().ToList();
            var missing = Enumerable.Range(1, rows.Count).Except(targets.Select(static row => row.Level)).ToList();
            if (missing.Count > 0)
                return $"level {missing[0]} has no target";
            var low = targets.Zip(targets.Skip(1)).FirstOrDefault(static pair => pair.Second.Target <= pair.First.Target).Second;
            return low.Level == 0 ? null : $"the target of level {low.Level} is not higher than that of the level before";
        }
        return table.Name == nameof(TurntableVO)[..^2] && rows.Count != WheelSlots ? $"the wheel has {WheelSlots} slots, not {rows.Count}" : null;
    }

    private static bool Fits(JsonElement value, Type type)
    {
        if (type.IsArray)
            return value.ValueKind == JsonValueKind.Array && value.EnumerateArray().All(item => Fits(item, type.GetElementType()!));
        if (type == typeof(int))
            return value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out _);
        if (type == typeof(float))
            return value.ValueKind == JsonValueKind.Number && float.IsFinite(value.GetSingle());
        if (type == typeof(bool))
            return value.ValueKind is JsonValueKind.True or JsonValueKind.False;
        return type == typeof(string) ? value.ValueKind == JsonValueKind.String : value.ValueKind != JsonValueKind.Null;
    }

    private static string NameOf(Type type) =>
        type.IsArray ? $"list of {NameOf(type.GetElementType()!)}"
        : type == typeof(int) ? "whole number"
        : type == typeof(float) ? "number"
        : type == typeof(bool) ? "Boolean (true or false)"
        : type == typeof(string) ? "text"
        : "value";
}
