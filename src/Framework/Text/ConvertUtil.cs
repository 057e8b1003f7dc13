namespace Quillmoor;

/// <summary>Parses the values of tables. Invalid texts become 0 or false.</summary>
public static class ConvertUtil
{
    private static readonly Dictionary<string, Func<string?, object?>> Readers = new()
    {
        ["string"] = static text => text,
        ["byte"] = static text => To<byte>(text),
        ["sbyte"] = static text => To<sbyte>(text),
        ["short"] = static text => To<short>(text),
        ["ushort"] = static text => To<ushort>(text),
        ["int"] = static text => To<int>(text),
        ["uint"] = static text => To<uint>(text),
        ["long"] = static text => To<long>(text),
        ["ulong"] = static text => To<ulong>(text),
        ["float"] = static text => To<float>(text),
        ["double"] = static text => To<double>(text),
        ["bool"] = static text => ToBool(text),
    };

    /// <summary>Parses a number with a decimal point, independent of the system language.</summary>
    public static T To<T>(string? text) where T : struct, INumber<T>
    {
        var style = typeof(T) == typeof(float) || typeof(T) == typeof(double) ? NumberStyles.Float : NumberStyles.Integer;
        return T.TryParse(text, style, CultureInfo.InvariantCulture, out var value) && T.IsFinite(value) ? value : T.Zero;
    }

    public static int ToInt(string? text) => To<int>(text);

    public static long ToLong(string? text) => To<long>(text);

    public static float ToFloat(string? text) => To<float>(text);

    public static double ToDouble(string? text) => To<double>(text);

    public static bool ToBool(string? text) => text is "True" or "true" or "TRUE" or "1";

    public static string[] ToStringArray(string text) => ListTextUtil.SplitList(text);

    public static string[][] ToStringArray2D(string text) => ListTextUtil.SplitNestedList(text);

    public static Dictionary<string, string> ToStringDict(string text) => ListTextUtil.SplitPairs(text);

    public static bool StartsWithOrdinal(string text, string prefix) => text.StartsWith(prefix, StringComparison.Ordinal);

    /// <summary>Parses a value of a type such as "ushort". Returns null for an unknown type.</summary>
    public static object? ToTypedValue(string? text, string typeName) => Readers.GetValueOrDefault(typeName)?.Invoke(text);
}
