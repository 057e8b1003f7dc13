using System.Collections;
using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quillmoor.Protocol;

/// <summary>
/// Reads and writes the values of one type as JSON. It uses plain reflection instead of <see cref="JsonSerializer"/>, which would need a
/// tenth of a second more at the start to prepare hundreds of types.
/// </summary>
internal abstract class JsonShape
{
    private static readonly ConcurrentDictionary<Type, JsonShape> shapes = [];

    public static JsonShape Of(Type type) => shapes.GetOrAdd(type, Create);

    /// <summary>Reads a value. The reader is at its first token, which is not null, and ends at its last token.</summary>
    public abstract object? Read(ref Utf8JsonReader reader);

    /// <summary>Writes a value.</summary>
    /// <param name="outer">The objects that contain the value. They are skipped inside it, because a cycle would never end.</param>
    public abstract void Write(Utf8JsonWriter writer, object value, List<object> outer);

    /// <summary>Replaces start times that exceed the limit by the present time. Returns true if the value has changed.</summary>
    public virtual bool FixTimes(object value, TimeLimit limit) => false;

    protected static bool IsInside(List<object> outer, object value)
    {
        foreach (var item in outer)
            if (ReferenceEquals(item, value))
                return true;
        return false;
    }

    private static JsonShape Create(Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(object))
            return new AnyShape();
        if (type.IsAssignableTo(typeof(JsonNode)))
            return new NodeShape(type);
        if (type == typeof(JsonElement))
            return new ElementShape();
        if (Type.GetTypeCode(type) != TypeCode.Object)
            return new ScalarShape(type);
        if (type.IsAssignableTo(typeof(IDictionary)))
            return new MapShape(type);
        if (type.IsAssignableTo(typeof(IList)) && (!type.IsArray || type.GetArrayRank() == 1))
            return new ListShape(type);
        if (type == typeof(DateOnly))
            return new DayShape();
        if (type.IsAssignableTo(typeof(IEnumerable)) || type.Assembly == typeof(object).Assembly)
            return new OtherShape(type);
        return new RecordShape(type);
    }
}

/// <summary>A value of any type. Whole numbers are read as long, others as double, objects and lists as <see cref="JsonNode"/>.</summary>
internal sealed class AnyShape : JsonShape
{
    public override object? Read(ref Utf8JsonReader reader) => reader.TokenType switch
    {
        JsonTokenType.Number when reader.TryGetInt64(out var whole) => whole,
        JsonTokenType.Number => Of(typeof(double)).Read(ref reader),
        JsonTokenType.String => reader.GetString(),
        JsonTokenType.True or JsonTokenType.False => reader.GetBoolean(),
        _ => JsonNode.Parse(ref reader),
    };

    public override void Write(Utf8JsonWriter writer, object value, List<object> outer)
    {
        if (value.GetType() != typeof(object))
        {
            Of(value.GetType()).Write(writer, value, outer);
            return;
        }
        writer.WriteStartObject();
        writer.WriteEndObject();
    }
}

internal sealed class NodeShape(Type type) : JsonShape
{
    public override object Read(ref Utf8JsonReader reader) =>
        JsonNode.Parse(ref reader) is { } node && type.IsInstanceOfType(node) ? node : throw new JsonException($"The value is not of the type {type.Name}.");

    public override void Write(Utf8JsonWriter writer, object value, List<object> outer) => ((JsonNode)value).WriteTo(writer);
}

/// <summary>A value that is converted later, when its type is known.</summary>
internal sealed class ElementShape : JsonShape
{
    public override object Read(ref Utf8JsonReader reader) => JsonElement.ParseValue(ref reader);

    public override void Write(Utf8JsonWriter writer, object value, List<object> outer) => ((JsonElement)value).WriteTo(writer);
}

/// <summary>Other types of .NET, such as sets and tuples. They are rare, so <see cref="JsonSerializer"/> handles them.</summary>
internal sealed class OtherShape(Type type) : JsonShape
{
    private static readonly JsonSerializerOptions options = new() { IncludeFields = true, Encoder = JsonUtil.Encoder };

    public override object? Read(ref Utf8JsonReader reader) => JsonSerializer.Deserialize(ref reader, type, options);

    public override void Write(Utf8JsonWriter writer, object value, List<object> outer) =>
        JsonSerializer.Serialize(writer, value, type, options);
}
