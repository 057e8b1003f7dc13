using System.Text.Json.Nodes;

namespace Quillmoor;

public static class JsonDiff
{
    /// <summary>Returns the members of a record that are new or have changed. A changed member is returned as a whole.</summary>
    public static Dictionary<string, object?> Changed(JsonObject before, JsonObject now) =>
        now.Where(member => !before.TryGetPropertyValue(member.Key, out var old) || !JsonNode.DeepEquals(old, member.Value))
            .ToDictionary(member => member.Key, member => (object?)member.Value);

    /// <summary>Returns the changed members of the player's record. With a new date, the claimed daily tasks always count as changed.</summary>
    public static Dictionary<string, object?> ChangedInRecord(JsonObject before, JsonObject now)
    {
        var changes = Changed(before, now);
        if (changes.ContainsKey(nameof(Preferences.date)))
            changes[nameof(Preferences.claim_dailytasks)] = now[nameof(Preferences.claim_dailytasks)];
        return changes;
    }
}
