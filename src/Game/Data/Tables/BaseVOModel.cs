using System.Reflection;
using System.Text.Json.Serialization;

namespace Quillmoor;

public abstract partial class BaseVO
{
    /// <summary>The table of this row. With the place in it, it names the row to the server.</summary>
    [JsonIgnore]
    public BaseVOModel? voModel;

    [JsonIgnore]
    public int index;
}

/// <summary>A table whatever the class of its rows.</summary>
public abstract class BaseVOModel
{
    protected BaseVOModel(Type row)
    {
        VOName = row.Name[..^"VO".Length];
        IdentifyType = row.GetCustomAttribute<TableAttribute>()?.Kind ?? VOIdentifyType.All;
        HasStringKey = row.IsSubclassOf(typeof(KeyVO));
        HasStaticField = row.IsSubclassOf(typeof(StaticVO));
        IsUseFieldKeyObjDict = row.IsSubclassOf(typeof(BaseLangueVO));
    }

    /// <summary>The table's name in the document and on the way to the server.</summary>
    public string VOName { get; }

    public string DescName => $"Tables/{VOName}.json";

    public VOIdentifyType IdentifyType { get; }

    public bool IsLocal => IdentifyType == VOIdentifyType.Local;

    public bool HasStringKey { get; }

    public bool HasStaticField { get; }

    /// <summary>Whether cells are also found by the name of their column.</summary>
    public bool IsUseFieldKeyObjDict { get; }

    /// <summary>Takes its rows out of the document; a second time replaces them.</summary>
    public abstract void Parse(JsonConfigParser parser);

    public abstract void Dispose();

    /// <summary>The columns of the widest row.</summary>
    public abstract IReadOnlyList<string> GetFieldKeys();

    public abstract string GetStringByFieldKey(int id, string fieldKey);

    public abstract string GetStringByFieldKey(string key, string fieldKey);
}
