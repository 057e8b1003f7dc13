using System.Text.Json.Nodes;

namespace Quillmoor;

public static class JsonDiff
{
    /// <summary>The members of a record that are new or have another value than before, each as a whole.</summary>
    public static Dictionary<string, object?> Changed(JsonObject before, JsonObject now) =>
        now.Where(member => !before.TryGetPropertyValue(member.Key, out var old) || !JsonNode.DeepEquals(old, member.Value))
            .ToDictionary(member => member.Key, member => (object?)member.Value);
}
