/*
 * Turns text into `SKColor` values and back, with digits in the order red, green, blue, alpha.
 * `ParseHtml` tries hexadecimal digits first, then the names in `SKColors`. If both fail, it logs
 * an error, gives white and returns false.
 */
using System.Reflection;

namespace Quillmoor;

/// <summary>Converts colours to text and back.</summary>
public static class ColorConst
{
    /// <summary>Parses "#" with 3, 4, 6 or 8 hexadecimal digits (alpha last) or the name of a colour.</summary>
    public static bool ParseHtml(string text, out SKColor color)
    {
        if (text.StartsWith('#') && text.Length is 4 or 5 or 7 or 9 && text.Skip(1).All(char.IsAsciiHexDigit))
        {
            // Short forms double each digit, and a missing alpha becomes opaque: "#F80" gives
            // "FF8800", then "FF8800FF".
            var digits = text.Length < 7 ? string.Concat(text.Skip(1).Select(static digit => new string(digit, 2))) : text[1..];
            color = FromHex(digits.PadRight(8, 'F'));
            return true;
        }
        const BindingFlags constants = BindingFlags.Public | BindingFlags.Static | BindingFlags.IgnoreCase;
        // `SKColors` spells its names with "gray". The lookup ignores case, so "DarkGrey" finds
        // `DarkGray`.
        var name = text.Replace("grey", "gray", StringComparison.OrdinalIgnoreCase);
        if (typeof(SKColors).GetField(name, constants)?.GetValue(null) is SKColor named)
        {
            color = named;
            return true;
        }
        color = SKColors.White;
        LogUtil.LogErrorFormat("[ColorConst]Parse Html String Fairly: {0}", text);
        return false;
    }

    /// <summary>Returns red, green, blue and alpha as eight hexadecimal digits.</summary>
    public static string ToHex(SKColor color) => $"{color.Red:X2}{color.Green:X2}{color.Blue:X2}{color.Alpha:X2}";

    public static SKColor FromHex(string text)
    {
        // Reads eight digits and ignores the rest; a shorter text throws.
        var value = uint.Parse(text.AsSpan(0, 8), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);
        return new SKColor((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
    }
}
