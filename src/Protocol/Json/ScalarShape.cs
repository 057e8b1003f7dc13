/*
 * Converts single JSON tokens to simple .NET values and back. JsonShape.Create picks ScalarShape
 * for types whose type code is not Object, after unwrapping nullable types, and DayShape for
 * DateOnly, which has no type code of its own. Both leave the reader on the token they read.
 * Format and range errors may surface as other exceptions, which JsonUtil.FromJson turns into
 * JsonException.
 */
using System.Globalization;
using System.Text.Json;

namespace Quillmoor.Protocol;

/// <summary>Numbers, texts, booleans and dates. An enum is written as its number.</summary>
internal sealed class ScalarShape(Type type) : JsonShape
{
    // Stored texts have this format, with a 12-hour clock and without AM or PM.
    private const string DatePattern = "yyyy/MM/dd hh:mm:ss";

    /// <summary>
    /// For an enum this is the code of its underlying type, so an int enum takes the Int32
    /// branches. Unboxing it as int in Write is valid for the same reason.
    /// </summary>
    private readonly TypeCode code = Type.GetTypeCode(type);

    public override object? Read(ref Utf8JsonReader reader)
    {
        // Types without a branch of their own, such as byte, uint or decimal, go through decimal,
        // which holds them exactly. A 300 for a byte overflows and is refused.
        object? value = code switch
        {
            TypeCode.String => reader.GetString(),
            // Some servers send 0 and 1.
            TypeCode.Boolean => reader.TokenType == JsonTokenType.Number ? reader.GetDouble() != 0 : reader.GetBoolean(),
            TypeCode.Int32 => reader.GetInt32(),
            TypeCode.Int64 => reader.GetInt64(),
            TypeCode.Single => Finite(reader.GetSingle()),
            TypeCode.Double => Finite(reader.GetDouble()),
            TypeCode.DateTime => DateTime.ParseExact(reader.GetString()!, DatePattern, CultureInfo.InvariantCulture),
            _ => Convert.ChangeType(reader.GetDecimal(), code, CultureInfo.InvariantCulture),
        };
        // Numbers without a named enum member are accepted and kept, so a value unknown here
        // survives reading and writing.
        return type.IsEnum ? Enum.ToObject(type, value!) : value;
    }

    public override void Write(Utf8JsonWriter writer, object value, List<object> outer)
    {
        switch (code)
        {
            case TypeCode.String:
                writer.WriteStringValue((string)value);
                break;
            case TypeCode.Boolean:
                writer.WriteBooleanValue((bool)value);
                break;
            case TypeCode.Int32:
                writer.WriteNumberValue((int)value);
                break;
            case TypeCode.Int64:
                writer.WriteNumberValue((long)value);
                break;
            case TypeCode.Single:
                // The writer throws for NaN and infinity, so they are stored as 0.
                writer.WriteNumberValue(float.IsFinite((float)value) ? (float)value : 0);
                break;
            case TypeCode.Double:
                writer.WriteNumberValue(double.IsFinite((double)value) ? (double)value : 0);
                break;
            case TypeCode.DateTime:
                // The slash in a pattern stands for the culture's date separator, so the invariant
                // culture is needed to get a real slash. The hour 15 is written as 03.
                writer.WriteStringValue(((DateTime)value).ToString(DatePattern, CultureInfo.InvariantCulture));
                break;
            default:
                writer.WriteNumberValue(Convert.ToDecimal(value, CultureInfo.InvariantCulture));
                break;
        }
    }

    /// <summary>Throws for a number that is too large. It would become infinite, and a balance could never recover from that.</summary>
    private static T Finite<T>(T value)
        where T : System.Numerics.INumberBase<T> => T.IsFinite(value) ? value : throw new JsonException("The number is too large.");
}

/// <summary>
/// Writes a DateOnly as year, month and day. Reading needs exactly this form: a month without its
/// leading zero throws a FormatException.
/// </summary>
internal sealed class DayShape : JsonShape
{
    private const string Pattern = "yyyy-MM-dd";

    public override object Read(ref Utf8JsonReader reader) =>
        DateOnly.ParseExact(reader.GetString()!, Pattern, CultureInfo.InvariantCulture);

    public override void Write(Utf8JsonWriter writer, object value, List<object> outer) =>
        writer.WriteStringValue(((DateOnly)value).ToString(Pattern, CultureInfo.InvariantCulture));
}
