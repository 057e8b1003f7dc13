using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quillmoor.Protocol;

/// <summary>
/// A record that can be read although members are damaged. A damaged collection keeps its readable entries. Any other damaged member keeps
/// its default.
/// </summary>
public abstract class SalvagedRecord
{
    private readonly List<string> damages = [];

    /// <summary>Returns a description of each damaged member, for the log.</summary>
    public IReadOnlyList<string> GetDamages() => damages;

    internal object? Read(string member, JsonElement value, Type type)
    {
        try
        {
            return JsonUtil.FromJson(JsonMarshal.GetRawUtf8Value(value), type);
        }
        catch (JsonException fault)
        {
            damages.Add($"{member}: {fault.Message}");
            return ReadParts(value, type);
        }
    }

    private static object? ReadParts(JsonElement value, Type type)
    {
        JsonNode? rest = value.ValueKind switch
        {
            JsonValueKind.Object => new JsonObject(JsonObject.Create(value)!.Where(entry => IsSound(new JsonObject { [entry.Key] = entry.Value?.DeepClone() }, type))
                .Select(static entry => KeyValuePair.Create(entry.Key, entry.Value?.DeepClone()))),
            JsonValueKind.Array => new JsonArray([
                .. JsonArray.Create(value)!.Where(item => IsSound(new JsonArray(item?.DeepClone()), type)).Select(static item => item?.DeepClone())]),
            _ => null,
        };
        return rest != null && IsSound(rest, type) ? JsonUtil.FromJson(rest.ToJsonString(), type) : null;
    }

    private static bool IsSound(JsonNode value, Type type)
    {
        try
        {
            return JsonUtil.FromJson(value.ToJsonString(), type) != null;
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
