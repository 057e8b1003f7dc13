using System.Text.Json;

namespace Quillmoor;

/// <summary>A table with typed rows.</summary>
public abstract class VOModel<TModel, TRow>() : BaseVOModel(typeof(TRow)) where TModel : VOModel<TModel, TRow>, new() where TRow : BaseVO
{
    public static TModel Instance => GameRun.Current.Single<TModel>();

    public override void Dispose()
    {
        base.Dispose();
        GameRun.Current.SetSingle<TModel>(null);
    }

    public IReadOnlyList<TRow> GetVOList() => Base_GetVOList() as IReadOnlyList<TRow> ?? [];

    /// <summary>Returns the rows by id. If two rows have the same id, the later one is used.</summary>
    public Dictionary<int, TRow> GetIdDict() => Typed(byId);

    public Dictionary<string, TRow> GetKeyDict() => Typed(byKey);

    public Dictionary<string, TRow> GetStaticKeyDict() => Typed(byStaticKey);

    public TRow? GetFirstVO() => (TRow?)Base_GetFirstVO();

    public TRow? GetLastVO() => (TRow?)Base_GetLastVO();

    public TRow? GetRandomVO() => (TRow?)Base_GetRandomVO();

    public TRow? GetVOByIndex(int index) => (TRow?)ByIndex(index);

    public TRow? GetVO(int id) => (TRow?)ById(id);

    public TRow? GetVO(string key) => (TRow?)ByKey(key);

    public TRow? GetVOByStaticKey(string staticKey) => (TRow?)ByStaticKey(staticKey);

    protected override IReadOnlyList<BaseVO> ReadRows(JsonConfigParser parser, out JsonElement table) => parser.GetConfigList<TRow>(VOName, out table);

    private static Dictionary<K, TRow> Typed<K>(Dictionary<K, BaseVO> rows) where K : notnull =>
        rows.ToDictionary(static row => row.Key, static row => (TRow)row.Value);
}
