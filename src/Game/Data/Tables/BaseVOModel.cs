using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quillmoor;

public abstract partial class BaseVO
{
    /// <summary>The table of this row. Together with <see cref="index"/> it identifies the row in requests to the server.</summary>
    [JsonIgnore]
    public BaseVOModel? voModel;

    [JsonIgnore]
    public int index;
}

/// <summary>A table with rows of any type. A failed look-up is logged and returns null.</summary>
public abstract class BaseVOModel(Type row)
{
    private protected readonly Dictionary<int, BaseVO> byId = [];
    private protected readonly Dictionary<string, BaseVO> byKey = [];
    private protected readonly Dictionary<string, BaseVO> byStaticKey = [];
    private readonly Dictionary<int, JsonElement> cellsById = [];
    private readonly Dictionary<string, JsonElement> cellsByKey = [];
    private readonly Dictionary<string, object> settings = [];
    private IReadOnlyList<BaseVO> rows = [];
    private List<string> fieldKeys = [];

    /// <summary>Name of the table in the document and in requests to the server.</summary>
    public string VOName { get; } = row.Name[..^"VO".Length];

    public string DescName => $"Tables/{VOName}.json";

    /// <summary>Name of the document that contains the table.</summary>
    public string FileName => IsLocal ? "Local" : "Client";

    public string BaseVOName => IsUseFieldKeyObjDict ? VOConst.BaseLangue : VOConst.Base;

    public VOIdentifyType IdentifyType { get; } = row.GetCustomAttribute<TableAttribute>()?.Kind ?? VOIdentifyType.All;

    public bool IsLocal => IdentifyType == VOIdentifyType.Local;

    public IReadOnlyList<string> HeadFields => [.. RowColumns.Of(row).Select(RowColumns.NameOf)];

    public bool HasStringKey { get; } = row.IsSubclassOf(typeof(KeyVO));

    public bool HasStaticField { get; } = row.IsSubclassOf(typeof(StaticVO));

    /// <summary>True if cells can be looked up by the name of their column.</summary>
    public bool IsUseFieldKeyObjDict { get; } = row.IsSubclassOf(typeof(BaseLangueVO));

    /// <summary>Reads the rows from the documents. A second call replaces them.</summary>
    public void Parse(JsonConfigParser parser)
    {
        LogUtil.LogFormat("[VOModel]Parse: {0} - {1}", VOName, DescName);
        Clear();
        rows = ReadRows(parser, out var table);
        for (var i = 0; i < rows.Count; i++)
            Index(rows[i], i);
        if (IsUseFieldKeyObjDict && rows.Count > 0)
            IndexCells(table);
        LogUtil.LogFormat("[VOModel]Parse Complete: {0} - {1}, Data Count: {2}", VOName, DescName, GetCount());
        OnParsed();
    }

    /// <summary>Removes all rows.</summary>
    public virtual void Dispose()
    {
        OnDispose();
        Clear();
    }

    public int GetCount() => rows.Count;

    public bool HasIndex(int index) => index >= 0 && index < rows.Count;

    public bool HasId(int id) => byId.ContainsKey(id);

    public bool HasKey(string key) => byKey.ContainsKey(key);

    public bool HasStaticKey(string staticKey) => byStaticKey.ContainsKey(staticKey);

    public int GetFirstIndex() => Base_GetFirstVO()?.index ?? 0;

    public int GetLastIndex() => Base_GetLastVO()?.index ?? 0;

    public int GetFirstId() => Base_GetFirstVO()?.id ?? 0;

    public int GetLastId() => Base_GetLastVO()?.id ?? 0;

    public object? GetStaticValue(int id) => (byId.GetValueOrDefault(id) ?? Miss("staticKey", id))?.staticValue;

    public object? GetStaticValue(string staticKey) => ByStaticKey(staticKey)?.staticValue;

    /// <summary>Returns the columns of the widest row.</summary>
    public IReadOnlyList<string> GetFieldKeys() => fieldKeys;

    public object? GetValueByFieldKey(int id, string fieldKey) => Cell(cellsById.GetValueOrDefault(id), id, fieldKey);

    public object? GetValueByFieldKey(string key, string fieldKey) => Cell(cellsByKey.GetValueOrDefault(key), key, fieldKey);

    public string GetStringByFieldKey(int id, string fieldKey) => ConvertText(GetValueByFieldKey(id, fieldKey));

    public string GetStringByFieldKey(string key, string fieldKey) => ConvertText(GetValueByFieldKey(key, fieldKey));

    public IReadOnlyList<BaseVO> Base_GetVOList() => rows;

    public BaseVO? Base_GetFirstVO() => rows.FirstOrDefault();

    public BaseVO? Base_GetLastVO() => rows.LastOrDefault();

    public BaseVO? Base_GetRandomVO() => rows.Count == 0 ? null : MathUtil.RandomItem(rows);

    public BaseVO? Base_GetVOByIndex(int index) => ByIndex(index);

    public BaseVO? Base_GetVO(int id) => ById(id);

    public BaseVO? Base_GetVO(string key) => ByKey(key);

    /// <summary>Behaves and logs like <c>GetVO</c> of the typed table.</summary>
    public BaseVO? Base_GetTypedVO(int id) => ById(id, "GetVO");

    public BaseVO? Base_GetTypedVO(string key) => ByKey(key, "GetVO");

    public BaseVO? Base_GetVOByStaticKey(string staticKey) => ByStaticKey(staticKey);

    /// <summary>Returns a setting. Returns <paramref name="otherwise"/> if the row is missing or unreadable.</summary>
    internal T GetSetting<T>(string staticKey, T otherwise) where T : notnull
    {
        if (settings.TryGetValue(staticKey, out var known))
            return (T)known;
        if (!byStaticKey.TryGetValue(staticKey, out var row))
            return otherwise;
        var value = StaticValue.Convert(row.staticValue, otherwise, $"{VOName}.{staticKey}");
        settings[staticKey] = value;
        return value;
    }

    protected abstract IReadOnlyList<BaseVO> ReadRows(JsonConfigParser parser, out JsonElement table);

    /// <summary>Called after all rows are read.</summary>
    protected virtual void OnParsed() { }

    protected virtual void OnDispose() { }

    protected BaseVO? ByIndex(int index, [CallerMemberName] string operation = "") =>
        HasIndex(index) ? rows[index] : Miss("index", index, operation);

    protected BaseVO? ById(int id, [CallerMemberName] string operation = "") =>
        byId.GetValueOrDefault(id) ?? Miss("id", id, operation);

    protected BaseVO? ByKey(string key, [CallerMemberName] string operation = "") =>
        byKey.GetValueOrDefault(key) ?? Miss("key", key, operation);

    protected BaseVO? ByStaticKey(string staticKey, [CallerMemberName] string operation = "") =>
        byStaticKey.GetValueOrDefault(staticKey) ?? Miss("staticKey", staticKey, operation);

    private void Index(BaseVO row, int index)
    {
        row.voModel = this;
        row.index = index;
        byId[row.id] = row;
        if (HasStringKey && row.key != null)
            byKey[row.key] = row;
        if (HasStaticField && row.staticKey != null)
            byStaticKey[row.staticKey] = row;
    }

    /// <summary>Keeps the cells as JSON until they are read, because a player needs only one of the twenty languages.</summary>
    private void IndexCells(JsonElement table)
    {
        foreach (var row in table.EnumerateArray())
        {
            if (row.ValueKind != JsonValueKind.Object)
                continue;
            if (row.TryGetProperty(VOFieldName.id, out var cell) && cell.ValueKind == JsonValueKind.Number && cell.TryGetInt32(out var id))
            {
                cellsById.TryAdd(id, row);
                if (row.GetPropertyCount() > fieldKeys.Count)
                    fieldKeys = [.. row.EnumerateObject().Select(static cell => cell.Name)];
            }
            if (row.TryGetProperty(VOFieldName.key, out cell) && cell.ValueKind == JsonValueKind.String)
                cellsByKey.TryAdd(cell.GetString()!, row);
        }
    }

    private void Clear()
    {
        rows = [];
        byId.Clear();
        byKey.Clear();
        byStaticKey.Clear();
        cellsById.Clear();
        cellsByKey.Clear();
        settings.Clear();
        fieldKeys = [];
    }

    private object? Cell(JsonElement row, object key, string fieldKey)
    {
        if (row.ValueKind != JsonValueKind.Undefined && row.TryGetProperty(fieldKey, out var cell))
            return JsonUtil.FromJson<object>(JsonMarshal.GetRawUtf8Value(cell));
        LogUtil.LogErrorFormat("[VOModel]GetValueByFieldKey Error: {0} Without this key: {1} fieldKey: {2}", VOName, key, fieldKey);
        return null;
    }

    private static string ConvertText(object? cell) => Convert.ToString(cell, CultureInfo.InvariantCulture) ?? "";

    private BaseVO? Miss(string what, object key, [CallerMemberName] string operation = "")
    {
        LogUtil.LogErrorFormat("[VOModel]" + operation + " Error: {0} Without this " + what + ": {1}", VOName, key);
        return null;
    }
}
