using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Quillmoor.Protocol;

/// <summary>
/// The one way between objects and JSON text. Public members by their exact names; what is null is neither written nor read, so that
/// a member missing on either side keeps what its constructor gave it. Text that cannot be read ends in a <see cref="JsonException"/>.
/// </summary>
public static class JsonUtil
{
    public static readonly JsonSerializerOptions CompactSettings = CreateSettings(indented: false);
    public static readonly JsonSerializerOptions IndentedSettings = CreateSettings(indented: true);

    private static readonly JsonSerializerOptions LoopSettings = CreateLoopSettings();

    public static string ToJson(object? value) => ToJson(value, value?.GetType() ?? typeof(object));

    public static string ToJson<T>(T value) => ToJson(value, typeof(T));

    public static string ToJson(object? value, Type type) => Write(value, type, CompactSettings);

    public static string ToJsonIndented<T>(T value) => Write(value, typeof(T), IndentedSettings);

    public static string ToRawJson(object? value) => ToJson(value);

    /// <summary>The compact text as the bytes that go over a connection.</summary>
    public static byte[] ToUtf8(object value, Type type)
    {
        try
        {
            return JsonSerializer.SerializeToUtf8Bytes(value, type, CompactSettings);
        }
        catch (JsonException)
        {
            return Encoding.UTF8.GetBytes(WithoutLoops(value, type).ToJsonString(CompactSettings));
        }
    }

    public static T? FromJson<T>(string text) => (T?)FromJson(text, typeof(T));

    public static object? FromJson(string text, Type type) => FromJson(Encoding.UTF8.GetBytes(text), type);

    public static T? FromJson<T>(ReadOnlySpan<byte> utf8) => (T?)FromJson(utf8, typeof(T));

    public static object? FromJson(ReadOnlySpan<byte> utf8, Type type) =>
        JsonSerializer.Deserialize(WithoutNullMembers(utf8), type, CompactSettings);

    public static JsonObject? ParseJsonObject(string text) => FromJson<JsonObject>(text);

    public static JsonObject? ToJsonObject(object value) => ParseJsonObject(ToJson(value));

    public static object? FromJsonEngine(string text) => FromJson<object>(text);

    private static JsonSerializerOptions CreateSettings(bool indented) => new()
    {
        WriteIndented = indented,
        IncludeFields = true,
        AllowTrailingCommas = true,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new BoolConverter(), new FloatConverter(), new DoubleConverter(), new DateConverter(), new AnyConverter(), new AnyMapConverter() },
    };

    /// <summary>The converters for any kind of value start a text of their own, which hides a loop.</summary>
    private static JsonSerializerOptions CreateLoopSettings()
    {
        var settings = new JsonSerializerOptions(CompactSettings) { ReferenceHandler = ReferenceHandler.IgnoreCycles };
        foreach (var converter in settings.Converters.Where(converter => converter is AnyConverter or AnyMapConverter).ToArray())
            settings.Converters.Remove(converter);
        return settings;
    }

    private static string Write(object? value, Type type, JsonSerializerOptions settings)
    {
        try
        {
            return JsonSerializer.Serialize(value, type, settings);
        }
        catch (JsonException)
        {
            return WithoutLoops(value, type).ToJsonString(settings);
        }
    }

    /// <summary>Loops are rare, so that only a text that would not end pays for looking for them.</summary>
    private static JsonNode WithoutLoops(object? value, Type type)
    {
        var tree = JsonSerializer.SerializeToNode(value, type, LoopSettings)!;
        DropNullMembers(tree);
        return tree;
    }

    private static void DropNullMembers(JsonNode? node)
    {
        if (node is JsonArray array)
            foreach (var item in array)
                DropNullMembers(item);

        if (node is not JsonObject members)
            return;
        foreach (var (name, member) in members.ToArray())
            if (member is null)
                members.Remove(name);
            else
                DropNullMembers(member);
    }

    /// <summary>The reader would assign a null, or refuse it for a number. Blanked out, it leaves the member alone.</summary>
    private static ReadOnlySpan<byte> WithoutNullMembers(ReadOnlySpan<byte> utf8)
    {
        if (utf8.IndexOf("null"u8) < 0)
            return utf8;

        var text = utf8.ToArray();
        var reader = new Utf8JsonReader(utf8, new JsonReaderOptions { AllowTrailingCommas = true });
        var member = -1;
        while (reader.Read())
        {
            if (reader.TokenType == JsonTokenType.Null && member >= 0)
            {
                var end = (int)reader.BytesConsumed;
                while (end < text.Length && text[end] is (byte)' ' or (byte)'\n' or (byte)'\r' or (byte)'\t')
                    end++;
                if (end < text.Length && text[end] == ',')
                    end++;
                text.AsSpan(member..end).Fill((byte)' ');
            }

            member = reader.TokenType == JsonTokenType.PropertyName ? (int)reader.TokenStartIndex : -1;
        }

        return text;
    }
}
