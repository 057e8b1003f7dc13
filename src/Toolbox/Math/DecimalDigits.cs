namespace Quillmoor;

/// <summary>A parsed decimal: all digits as an integer, and the number of decimals.</summary>
internal readonly record struct DecimalDigits(BigInteger Value, int Scale, bool IsNegative = false)
{
    /// <summary>The integer part without sign.</summary>
    public BigInteger Whole => BigInteger.Abs(At(0));

    /// <summary>Parses a text with an optional sign, digits and at most one point. An empty text is 0. Returns null if the text is invalid.</summary>
    public static DecimalDigits? Parse(string text)
    {
        var digits = text.Length > 0 && text[0] is '-' or '+' ? text[1..] : text;
        var scale = digits.Contains('.') ? digits.Length - digits.IndexOf('.') - 1 : 0;
        if (digits.Length == 0 && text.Length > 0)
            return null;
        if (digits.Contains('.'))
            digits = digits.Remove(digits.IndexOf('.'), 1);
        if (!digits.All(char.IsAsciiDigit))
            return null;
        var value = BigInteger.Parse("0" + digits, CultureInfo.InvariantCulture);
        var isNegative = text.StartsWith('-') && (scale > 0 || !value.IsZero);
        return new DecimalDigits(isNegative ? -value : value, scale, isNegative);
    }

    /// <summary>Returns the digits with `scale` decimals. Further decimals are truncated.</summary>
    public BigInteger At(int scale) =>
        scale >= Scale ? Value * BigInteger.Pow(10, scale - Scale) : Value / BigInteger.Pow(10, Scale - scale);

    /// <summary>Returns the number without trailing zeros.</summary>
    public override string ToString()
    {
        var text = ToFixed(Value < 0);
        return Scale == 0 ? text : text.TrimEnd('0').TrimEnd('.');
    }

    public string ToFixed(bool hasSign)
    {
        var digits = BigInteger.Abs(Value).ToString(CultureInfo.InvariantCulture).PadLeft(Scale + 1, '0');
        return (hasSign ? "-" : "") + (Scale == 0 ? digits : digits.Insert(digits.Length - Scale, "."));
    }
}
