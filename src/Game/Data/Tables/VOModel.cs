namespace Quillmoor;

/// <summary>The rows of a table and the ways to find one. A look-up that misses is logged and gives nothing.</summary>
public abstract class VOModel<TModel, TRow> : BaseVOModel where TModel : VOModel<TModel, TRow>, new() where TRow : BaseVO
{
    private readonly List<TRow> rows = [];
    private readonly Dictionary<int, TRow> byId = [];
    private readonly Dictionary<string, TRow> byKey = [];
    private readonly Dictionary<string, TRow> byStaticKey = [];
    private readonly Dictionary<int, Dictionary<string, object?>> cellsById = [];
    private readonly Dictionary<string, Dictionary<string, object?>> cellsByKey = [];
    private readonly Dictionary<string, object> settings = [];
    private List<string> fieldKeys = [];

    protected VOModel() : base(typeof(TRow))
    {
    }

    public static TModel Instance => GameRun.Current.Single<TModel>();

    public override void Parse(JsonConfigParser parser)
    {
        LogUtil.LogFormat("[VOModel]Parse: {0} - {1}", VOName, DescName);
        Clear();
        foreach (var row in parser.GetConfigList<TRow>(VOName))
            Add(row);
        if (IsUseFieldKeyObjDict)
            foreach (var cells in parser.GetConfigList<Dictionary<string, object?>>(VOName))
                Add(cells);
        LogUtil.LogFormat("[VOModel]Parse Complete: {0} - {1}, Data Count: {2}", VOName, DescName, GetCount());
    }

    /// <summary>Forgets everything; the next use begins with an empty table.</summary>
    public override void Dispose()
    {
        Clear();
        GameRun.Current.SetSingle<TModel>(null);
    }

    public int GetCount() => rows.Count;

    public bool HasIndex(int index) => index >= 0 && index < rows.Count;

    public bool HasId(int id) => byId.ContainsKey(id);

    public bool HasKey(string key) => byKey.ContainsKey(key);

    public bool HasStaticKey(string staticKey) => byStaticKey.ContainsKey(staticKey);

    public IReadOnlyList<TRow> GetVOList() => rows;

    public TRow? GetFirstVO() => rows.FirstOrDefault();

    public TRow? GetLastVO() => rows.LastOrDefault();

    public TRow? GetRandomVO() => rows.Count == 0 ? null : MathUtil.RandomItem(rows);

    public int GetFirstId() => GetFirstVO()?.id ?? 0;

    public int GetLastId() => GetLastVO()?.id ?? 0;

    public TRow? GetVOByIndex(int index) => HasIndex(index) ? rows[index] : Miss<TRow>("GetVOByIndex", "index", index);

    public TRow? GetVO(int id) => byId.GetValueOrDefault(id) ?? Miss<TRow>("GetVO", "id", id);

    public TRow? GetVO(string key) => byKey.GetValueOrDefault(key) ?? Miss<TRow>("GetVO", "key", key);

    public TRow? GetVOByStaticKey(string staticKey) =>
        byStaticKey.GetValueOrDefault(staticKey) ?? Miss<TRow>("GetVOByStaticKey", "staticKey", staticKey);

    public object? GetStaticValue(int id) => byId.TryGetValue(id, out var row) ? row.staticValue : Miss<object>("GetStaticValue", "staticKey", id);

    public object? GetStaticValue(string staticKey) =>
        byStaticKey.TryGetValue(staticKey, out var row) ? row.staticValue : Miss<object>("GetStaticValue", "staticKey", staticKey);

    public override IReadOnlyList<string> GetFieldKeys() => fieldKeys;

    public object? GetValueByFieldKey(int id, string fieldKey) => Cell(cellsById.GetValueOrDefault(id), id, fieldKey);

    public object? GetValueByFieldKey(string key, string fieldKey) => Cell(cellsByKey.GetValueOrDefault(key), key, fieldKey);

    public override string GetStringByFieldKey(int id, string fieldKey) => ConvertText(GetValueByFieldKey(id, fieldKey));

    public override string GetStringByFieldKey(string key, string fieldKey) => ConvertText(GetValueByFieldKey(key, fieldKey));

    /// <summary>A static value in its type. Without a row, or with one that cannot be read so, it is the given one.</summary>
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

    private void Add(TRow row)
    {
        row.voModel = this;
        row.index = rows.Count;
        rows.Add(row);
        byId[row.id] = row;
        if (HasStringKey && row.key != null)
            byKey[row.key] = row;
        if (HasStaticField && row.staticKey != null)
            byStaticKey[row.staticKey] = row;
    }

    private void Add(Dictionary<string, object?> cells)
    {
        if (cells.GetValueOrDefault(nameof(BaseVO.id)) is long id)
        {
            cellsById.TryAdd((int)id, cells);
            if (cells.Count > fieldKeys.Count)
                fieldKeys = [.. cells.Keys];
        }
        if (cells.GetValueOrDefault(nameof(BaseVO.key)) is string key)
            cellsByKey.TryAdd(key, cells);
    }

    private void Clear()
    {
        rows.Clear();
        byId.Clear();
        byKey.Clear();
        byStaticKey.Clear();
        cellsById.Clear();
        cellsByKey.Clear();
        settings.Clear();
        fieldKeys = [];
    }

    private object? Cell(Dictionary<string, object?>? cells, object key, string fieldKey)
    {
        if (cells != null && cells.TryGetValue(fieldKey, out var cell))
            return cell;
        LogUtil.LogErrorFormat("[VOModel]GetValueByFieldKey Error: {0} Without this key: {1} fieldKey: {2}", VOName, key, fieldKey);
        return null;
    }

    private static string ConvertText(object? cell) => System.Convert.ToString(cell, CultureInfo.InvariantCulture) ?? "";

    private T? Miss<T>(string operation, string what, object key) where T : class
    {
        LogUtil.LogErrorFormat("[VOModel]" + operation + " Error: {0} Without this " + what + ": {1}", VOName, key);
        return null;
    }
}
