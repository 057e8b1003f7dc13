using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Quillmoor.Engine;

/// <summary>An error in a layout, a template or the theme, with its file and line.</summary>
public sealed class UIFormatException(string message, XObject? at, string file)
    : Exception(at is IXmlLineInfo line && line.HasLineInfo() ? $"{file}({line.LineNumber}): {message}" : $"{file}: {message}")
{
    /// <summary>Adds the file and line to a <see cref="FormatException"/>.</summary>
    internal static T At<T>(XElement entry, string file, Func<T> read)
    {
        try
        {
            return read();
        }
        catch (FormatException e)
        {
            throw new UIFormatException(e.Message, entry, file);
        }
    }
}

/// <summary>Parses attribute values.</summary>
internal static class UIValues
{
    public static float Number(string text) => (float)Exact(text);

    public static double Exact(string text) => double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && Math.Abs(value) < 1e9
        ? value
        : throw new FormatException($"'{text}' is not a number");

    public static bool Flag(string text) => text switch
    {
        "yes" => true,
        "no" => false,
        _ => throw new FormatException($"'{text}' is neither yes nor no"),
    };

    public static float[] Numbers(string text, params int[] counts)
    {
        var values = Words(text).Select(Number).ToArray();
        return counts.Contains(values.Length) ? values : throw new FormatException($"'{text}' has {values.Length} numbers");
    }

    /// <summary>Parses two numbers. A single number is used for both.</summary>
    public static Vector2 Pair(string text)
    {
        var values = Numbers(text, 1, 2);
        return new Vector2(values[0], values[^1]);
    }

    /// <summary>Parses four numbers: left, top, right, bottom.</summary>
    public static SKRect Edges(string text)
    {
        var values = Numbers(text, 4);
        return new SKRect(values[0], values[1], values[2], values[3]);
    }

    public static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Parses a length such as "12", "50%" or "100%-26".</summary>
    public static UILength Length(string text)
    {
        var percent = text.IndexOf('%');
        if (percent < 0)
            return new UILength(Number(text), 0);
        var rest = text[(percent + 1)..];
        return new UILength(rest.Length == 0 ? 0 : Number(rest), Number(text[..percent]) / 100);
    }

    /// <summary>Parses a colour such as "#ffcc00" or the name of one. "#ffcc00/40" has an opacity of 40 %.</summary>
    public static SKColor Color(string text, IReadOnlyDictionary<string, SKColor> names)
    {
        var slash = text.IndexOf('/');
        var name = slash < 0 ? text : text[..slash];
        if (!names.TryGetValue(name, out var color) && !SKColor.TryParse(name, out color))
            throw new FormatException($"'{text}' is not a colour");
        return slash < 0 ? color : color.WithAlpha((byte)(Number(text[(slash + 1)..]) * 2.55f));
    }

    /// <summary>Parses the name of an enum value, ignoring case.</summary>
    public static T Word<T>(string text) where T : struct, Enum => Enum.TryParse<T>(text, ignoreCase: true, out var value) && !char.IsDigit(text[0])
        ? value
        : throw new FormatException($"'{text}' is not one of {string.Join(", ", Enum.GetNames<T>())}");
}
