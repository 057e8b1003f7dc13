using System.Text.Json.Nodes;

namespace Quillmoor;

public static class JsonDiff
{
    /// <summary>The members of a record that are new or have another value than before, each as a whole.</summary>
    public static Dictionary<string, object?> Changed(JsonObject before, JsonObject now) =>
        now.Where(member => !before.TryGetPropertyValue(member.Key, out var old) || !JsonNode.DeepEquals(old, member.Value))
            .ToDictionary(member => member.Key, member => (object?)member.Value);

    /// <summary>The same for the player's record, in which tasks that are claimed on another day are other claims, however equal.</summary>
    public static Dictionary<string, object?> ChangedInRecord(JsonObject before, JsonObject now)
    {
        var changes = Changed(before, now);
        if (changes.ContainsKey(nameof(Preferences.date)))
            changes[nameof(Preferences.claim_dailytasks)] = now[nameof(Preferences.claim_dailytasks)];
        return changes;
    }
}
