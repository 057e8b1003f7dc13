namespace Quillmoor;

/// <summary>Formats large numbers in short forms such as 1.23K and 123,457K.</summary>
public static class NumberFormatUtil
{
    private static readonly string[] Suffixes = MakeSuffixes();

    /// <summary>Returns how often a value must be divided by ten until it is 1 or less: 3 for 1000, 4 for 1001. Returns 0 for infinity.</summary>
    public static int GetDigitCount(double value)
    {
        var count = 0;
        for (; value > 1 && double.IsFinite(value); value /= 10)
            count++;
        return count;
    }

    /// <summary>Formats whole thousands without rounding: 1K for 1001.</summary>
    public static string FormatShort(double value)
    {
        var digits = GetDigitCount(value);
        var thousands = digits < 4 ? 0 : Thousands(digits - 3);
        return Plain(Math.Truncate(value / Math.Pow(1000, thousands))) + Suffix(thousands);
    }

    /// <summary>Formats numbers of more than `maxDigits` digits with a suffix and fixed decimals: 1.23K for 1234.</summary>
    public static string FormatWithSuffix(double value, int decimals, int maxDigits)
    {
        var digits = GetDigitCount(value);
        if (digits <= maxDigits)
            return Plain(value);
        var thousands = Thousands(digits - maxDigits);
        return (value / Math.Pow(1000, thousands)).ToString("F" + decimals, CultureInfo.InvariantCulture) + Suffix(thousands);
    }

    /// <summary>Formats a number with separators, rounded up, with at most six digits: 123,457K for 123,456,789.</summary>
    public static string FormatGrouped(long value)
    {
        var digits = GetDigitCount(value) - 1;
        var thousands = digits >= 6 ? digits / 3 - 1 : 0;
        return Group(Plain(Math.Ceiling(value / Math.Pow(1000, thousands))), ",") + Suffix(thousands);
    }

    /// <summary>Formats a number with separators and at most seven digits: 12,346K for 12345678.</summary>
    public static string FormatWithSeparator(double value, string separator)
    {
        var digits = GetDigitCount(value);
        var thousands = digits < 8 ? 0 : Thousands(digits - 7);
        return Group(Plain(value / Math.Pow(1000, thousands)), separator) + Suffix(thousands);
    }

    /// <summary>Formats a number that is already a text, with separators and without rounding.</summary>
    public static string FormatGroupedText(string text)
    {
        text = text.Split('.')[0];
        var thousands = text.Length > 6 ? Math.Min((text.Length - 1) / 3 - 1, Suffixes.Length - 1) : 0;
        return Group(text[..^(thousands * 3)], ",") + Suffix(thousands);
    }

    public static int Thousands(int surplus) => (surplus + 2) / 3;

    public static string Suffix(int thousands) => Suffixes[Math.Min(thousands, Suffixes.Length - 1)];

    private static string Plain(double value) =>
        double.IsPositiveInfinity(value) ? "∞" : value.ToString("F0", CultureInfo.InvariantCulture);

    private static string Group(string digits, string separator)
    {
        for (var i = digits.Length - 3; i > 0; i -= 3)
            digits = digits.Insert(i, separator);
        return digits;
    }

    private static string[] MakeSuffixes()
    {
        var pairs = Enumerable.Range(0, 4 * 26).Select(static i => $"{(char)('a' + i / 26)}{(char)('a' + i % 26)}");
        // "aj " keeps its space, because stored texts contain it.
        return
        [
            "", "K", "M", "B", "T",
            .. pairs.Where(static pair => pair is not ("cz" or "dz")).Select(static pair => pair == "aj" ? "aj " : pair),
        ];
    }
}
