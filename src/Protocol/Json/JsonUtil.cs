/*
 * Offers the entry points between objects and JSON text, while the JsonShape of the requested type
 * does the actual work. The writing overloads end in Write, which feeds a Utf8JsonWriter; the
 * reading ones end in the FromJson that takes UTF-8 bytes and a type. A null at the top level is
 * handled here, since shapes expect a value.
 */
using System.Buffers;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quillmoor.Protocol;

/// <summary>
/// Converts objects to JSON and back. It uses the exact names of public members, writes no null values and skips unknown members. Invalid
/// text throws a <see cref="JsonException"/>.
/// </summary>
public static class JsonUtil
{
    internal static readonly JavaScriptEncoder Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping;

    /// <summary>
    /// With typeof(object) the shape is AnyShape, which writes the value by its runtime type.
    /// </summary>
    public static string ToJson(object? value) => ToJson(value, typeof(object));

    public static string ToJson<T>(T value) => ToJson(value, typeof(T));

    public static string ToJson(object? value, Type type) => ToText(value, type, indented: false);

    public static string ToJsonIndented<T>(T value) => ToText(value, typeof(T), indented: true);

    public static string ToRawJson(object? value) => ToJson(value);

    /// <summary>Writes a value as JSON in UTF-8.</summary>
    public static void Write(IBufferWriter<byte> target, object? value, Type type, bool indented = false)
    {
        // Validation is off, so each shape must pair its start and end calls itself. Disposing the
        // writer flushes it, so the target is complete only after this method returns.
        using var writer = new Utf8JsonWriter(target, new() { Encoder = Encoder, Indented = indented, NewLine = "\n", SkipValidation = true });
        if (value == null)
            writer.WriteNullValue();
        else
            JsonShape.Of(type).Write(writer, value, []);
    }

    public static T? FromJson<T>(string text) => (T?)FromJson(text, typeof(T));

    public static object? FromJson(string text, Type type) => FromJson(Encoding.UTF8.GetBytes(text), type);

    public static T? FromJson<T>(ReadOnlySpan<byte> utf8) => (T?)FromJson(utf8, typeof(T));

    public static object? FromJson(ReadOnlySpan<byte> utf8, Type type)
    {
        try
        {
            var reader = new Utf8JsonReader(utf8);
            reader.Read();
            var value = reader.TokenType == JsonTokenType.Null ? null : JsonShape.Of(type).Read(ref reader);
            // Throws a JsonException if anything but white space follows the value, as in "1 2".
            // This relies on the shape having stopped at the value's last token.
            reader.Read();
            return value;
        }
        catch (Exception fault) when (fault is InvalidOperationException or FormatException or OverflowException or ArgumentException)
        {
            // The reader and the parsers report a wrong token or an unfit number with these types.
            // SalvagedRecord catches only JsonException, so it could not skip a damaged member
            // without this conversion.
            throw new JsonException(fault.Message, fault);
        }
    }

    public static JsonObject? ParseJsonObject(string text) => FromJson<JsonObject>(text);

    /// <summary>
    /// Goes through text, so the tree shares no nodes with the value. A value written as a list or
    /// number throws a JsonException.
    /// </summary>
    public static JsonObject? ToJsonObject(object value) => ParseJsonObject(ToJson(value));

    public static object? FromJsonEngine(string text) => FromJson<object>(text);

    private static string ToText(object? value, Type type, bool indented)
    {
        var buffer = new ArrayBufferWriter<byte>(512);
        Write(buffer, value, type, indented);
        return Encoding.UTF8.GetString(buffer.WrittenSpan);
    }
}
