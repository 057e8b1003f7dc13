namespace Quillmoor.Protocol;

/// <summary>The record type of each message by its name on the wire.</summary>
public static class ProtoRegistry
{
    private static readonly Dictionary<string, Type> types = FindTypes();

    public static Type? Find(string? name) => name is not null && types.TryGetValue(name, out var type) ? type : null;

    private static Dictionary<string, Type> FindTypes() => typeof(ProtoRegistry).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(BaseJsonProto)) && type.IsSealed)
        .ToDictionary(type => type.Name);
}
