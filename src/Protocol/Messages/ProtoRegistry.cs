namespace Quillmoor.Protocol;

/// <summary>The class of each message by its name.</summary>
public static class ProtoRegistry
{
    public static readonly IReadOnlyDictionary<string, Type> Requests = FindTypes("C2S_");
    public static readonly IReadOnlyDictionary<string, Type> Answers = FindTypes("S2C_");

    public static Type? Find(string name) => Requests.GetValueOrDefault(name) ?? Answers.GetValueOrDefault(name);

    private static Dictionary<string, Type> FindTypes(string prefix) => typeof(ProtoRegistry).Assembly.GetTypes()
        .Where(type => type.Name.StartsWith(prefix, StringComparison.Ordinal) && type.IsSubclassOf(typeof(BaseJsonProto)))
        .ToDictionary(type => type.Name);
}
