/*
 * Adapts System.Text.Json to the value formats used here: lenient booleans, finite numbers,
 * 12-hour dates and values of any kind. JsonUtil.CreateSettings registers the converters, and the
 * serializer calls them by declared type. AnyConverter and AnyMapConverter call the serializer
 * again with the same options, so nested values meet the same converters. Such nested calls hide
 * cycles from the serializer, which is why JsonUtil removes these two from its loop settings.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Quillmoor.Protocol;

/// <summary>Some peers write 0 and 1.</summary>
internal sealed class BoolConverter : JsonConverter<bool>
{
    /// <summary>
    /// A number is read as double, so 1.0 is also accepted, and any number other than zero counts
    /// as true.
    /// </summary>
    public override bool Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType == JsonTokenType.Number ? reader.GetDouble() != 0 : reader.GetBoolean();

    public override void Write(Utf8JsonWriter writer, bool value, JsonSerializerOptions options) => writer.WriteBooleanValue(value);
}

/// <summary>JSON knows no infinity. Written it would spoil the whole record, read it would spoil a balance.</summary>
internal sealed class FloatConverter : JsonConverter<float>
{
    /// <summary>
    /// GetSingle returns infinity for a number beyond the range of float instead of failing. Thus
    /// 1e39 is refused here, while DoubleConverter accepts it.
    /// </summary>
    public override float Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.GetSingle() is var value && float.IsFinite(value) ? value : throw new JsonException("The number is too large.");

    public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options) =>
        writer.WriteNumberValue(float.IsFinite(value) ? value : 0);
}

internal sealed class DoubleConverter : JsonConverter<double>
{
    public override double Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.GetDouble() is var value && double.IsFinite(value) ? value : throw new JsonException("The number is too large.");

    /// <summary>
    /// WriteNumberValue throws for NaN and infinity, so they are written as 0.
    /// </summary>
    public override void Write(Utf8JsonWriter writer, double value, JsonSerializerOptions options) =>
        writer.WriteNumberValue(double.IsFinite(value) ? value : 0);
}

/// <summary>Twelve hours without a mark for the afternoon: stored texts have it so.</summary>
internal sealed class DateConverter : JsonConverter<DateTime>
{
    private const string Pattern = "yyyy/MM/dd hh:mm:ss";

    /// <summary>
    /// A missing text or an hour such as 13 fails the pattern and gives a JsonException, the type
    /// that callers such as SalvagedRecord catch. A FormatException from ParseExact would pass
    /// through the serializer unchanged.
    /// </summary>
    public override DateTime Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        DateTime.TryParseExact(reader.GetString(), Pattern, CultureInfo.InvariantCulture, DateTimeStyles.None, out var value)
            ? value
            : throw new JsonException($"Not a date of the form {Pattern}.");

    public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options) =>
        writer.WriteStringValue(value.ToString(Pattern, CultureInfo.InvariantCulture));
}

/// <summary>A value of any kind: whole numbers are long, others double, objects and lists stay a JSON tree.</summary>
internal sealed class AnyConverter : JsonConverter<object>
{
    /// <summary>
    /// The order of the cases decides the type: 5 becomes a long, while 5.0 and whole numbers
    /// beyond the range of long fall through to double. JsonNode.Parse consumes a whole object or
    /// list and stops at its last token.
    /// </summary>
    public override object? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
    {
        JsonTokenType.Number when reader.TryGetInt64(out var whole) => (object)whole,
        JsonTokenType.Number => (object)reader.GetDouble(),
        JsonTokenType.String => (object?)reader.GetString(),
        JsonTokenType.True or JsonTokenType.False => (object)reader.GetBoolean(),
        _ => JsonNode.Parse(ref reader),
    };

    public override void Write(Utf8JsonWriter writer, object value, JsonSerializerOptions options)
    {
        // A plain object has no members and must be written here. Passing typeof(object) back to
        // the serializer would select this converter again without end.
        if (value.GetType() == typeof(object))
        {
            writer.WriteStartObject();
            writer.WriteEndObject();
        }
        else
            JsonSerializer.Serialize(writer, value, value.GetType(), options);
    }
}

/// <summary>A map of values of any kind leaves out what is null, as a record does.</summary>
internal sealed class AnyMapConverter : JsonConverter<Dictionary<string, object?>>
{
    /// <summary>
    /// Each value is read as object and so goes through AnyConverter. A repeated name keeps its
    /// last value. The loop ends on the closing brace, where the serializer expects a converter to
    /// stop.
    /// </summary>
    public override Dictionary<string, object?> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        if (reader.TokenType != JsonTokenType.StartObject)
            throw new JsonException("Not an object.");

        var map = new Dictionary<string, object?>();
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var name = reader.GetString()!;
            reader.Read();
            map[name] = JsonSerializer.Deserialize<object>(ref reader, options);
        }

        return map;
    }

    public override void Write(Utf8JsonWriter writer, Dictionary<string, object?> map, JsonSerializerOptions options)
    {
        writer.WriteStartObject();
        foreach (var (name, value) in map)
        {
            // The setting that ignores nulls covers members of objects but not dictionary entries,
            // so they are skipped here.
            if (value is null)
                continue;
            writer.WritePropertyName(name);
            // The runtime type makes the serializer write the members of the actual class; a plain
            // object ends up in AnyConverter as an empty JSON object.
            JsonSerializer.Serialize(writer, value, value.GetType(), options);
        }

        writer.WriteEndObject();
    }
}
