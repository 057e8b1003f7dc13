namespace Quillmoor;

/// <summary>A decimal number of any length, stored as text. Sums and products are exact, quotients are truncated. Invalid text counts as 0.</summary>
public readonly struct BigDecimal(string? text) : IEquatable<BigDecimal>
{
    public const string ONE = "1";
    public const string ZERO = "0";
    public const string TEN = "10";

    /// <summary>The default number of decimals.</summary>
    public const int DefaultScale = 100;
    private static readonly BigInteger TooLong = BigInteger.Pow(10, 18);
    private readonly string? value = text;

    public BigDecimal(BigDecimal other) : this(other.value)
    {
    }

    public static implicit operator BigDecimal(string text) => new(text);

    public static implicit operator BigDecimal(char digit) => new(digit.ToString());

    public static implicit operator BigDecimal(uint number) => (long)number;

    public static implicit operator BigDecimal(long number) => new(number.ToString(CultureInfo.InvariantCulture));

    public static implicit operator BigDecimal(ulong number) => new(number.ToString(CultureInfo.InvariantCulture));

    public static implicit operator BigDecimal(float number) => new(WithoutPower(number.ToString(CultureInfo.InvariantCulture)));

    public static implicit operator BigDecimal(double number) => new(WithoutPower(number.ToString(CultureInfo.InvariantCulture)));

    public static implicit operator BigDecimal(BigInteger number) => new(number.ToString(CultureInfo.InvariantCulture));

    public static implicit operator string(BigDecimal number) => number.ToString();

    public static BigDecimal operator +(BigDecimal left, BigDecimal right) => Add(left, right);

    public static BigDecimal operator -(BigDecimal left, BigDecimal right) => Subtract(left, right);

    public static BigDecimal operator *(BigDecimal left, BigDecimal right) => Multiply(left, right);

    public static BigDecimal operator /(BigDecimal left, BigDecimal right) => Divide(left, right);

    public static BigDecimal operator %(BigDecimal left, BigDecimal right) => Modulus(left, right);

    /// <summary>Raises a number to a power.</summary>
    public static BigDecimal operator ^(BigDecimal left, BigDecimal right) => Pow(left, right);

    public static bool operator ==(BigDecimal left, BigDecimal right) => CompareTo(left, right) == 0;

    public static bool operator !=(BigDecimal left, BigDecimal right) => CompareTo(left, right) != 0;

    public static bool operator <(BigDecimal left, BigDecimal right) => CompareTo(left, right) < 0;

    public static bool operator <=(BigDecimal left, BigDecimal right) => CompareTo(left, right) <= 0;

    public static bool operator >(BigDecimal left, BigDecimal right) => CompareTo(left, right) > 0;

    public static bool operator >=(BigDecimal left, BigDecimal right) => CompareTo(left, right) >= 0;

    public static string Add(string left, string right, int scale = DefaultScale) => Exact(left, right, scale, Sum);

    public static string Subtract(string left, string right, int scale = DefaultScale) =>
        Exact(left, right, scale, static (a, b) => Sum(a, b with { Value = -b.Value }));

    public static string Multiply(string left, string right, int scale = DefaultScale) =>
        Exact(left, right, scale, static (a, b) => new DecimalDigits(a.Value * b.Value, a.Scale + b.Scale));

    /// <summary>Divides and truncates the result to `scale` decimals.</summary>
    public static string Divide(string left, string right, int scale = DefaultScale)
    {
        scale = Math.Max(0, scale);
        if (left.Length == 0)
            return Invalid(scale);
        if (right.Length == 0)
            throw new DivideByZeroException("Divide By ZERO");
        if (DecimalDigits.Parse(left) is not { } a || DecimalDigits.Parse(right) is not { } b)
            return ZERO;
        if (b.Value.IsZero)
            throw new DivideByZeroException("Division By ZERO");
        var (dividend, divisor) = (a.Value * BigInteger.Pow(10, scale + b.Scale), b.Value * BigInteger.Pow(10, a.Scale));
        return new DecimalDigits(dividend / divisor, scale).ToString();
    }

    /// <summary>Returns the remainder of the division of the integer parts, with the sign of `left`.</summary>
    public static string Modulus(string left, string right, int scale = DefaultScale)
    {
        if (left.Length == 0)
            return Invalid(scale);
        if (right.Length == 0)
            throw new DivideByZeroException("Divide By ZERO");
        if (DecimalDigits.Parse(left) is not { } a || DecimalDigits.Parse(right) is not { } b || b.Whole.IsZero || b.Whole >= TooLong)
            return ZERO;
        return (a.IsNegative ? "-" : "") + a.Whole % b.Whole;
    }

    /// <summary>Raises a number to the integer part of `right`. Returns 0 for a negative exponent.</summary>
    public static string Pow(string left, string right)
    {
        if (left.Length == 0)
            return ZERO;
        if (DecimalDigits.Parse(left) is not { } a || DecimalDigits.Parse(right) is not { } b)
            return ZERO;
        if (b.Whole.IsZero)
            return ONE;
        if (b.IsNegative || b.Whole >= TooLong)
            return ZERO;
        // For 0, 1 and -1 it only matters whether the exponent is even.
        var times = (int)(a.Scale == 0 && BigInteger.Abs(a.Value) <= 1 ? 2 - b.Whole % 2 : b.Whole);
        return new DecimalDigits(BigInteger.Pow(a.Value, times), checked(a.Scale * times)).ToString();
    }

    /// <summary>Returns -1, 0 or 1. Compares at most `scale` decimals. Returns 0 if one of the texts is not a number.</summary>
    public static int CompareTo(string left, string right, int scale = DefaultScale)
    {
        if (DecimalDigits.Parse(left) is not { } a || DecimalDigits.Parse(right) is not { } b)
            return 0;
        if (a.IsNegative != b.IsNegative)
            return a.IsNegative ? -1 : 1;
        var common = Math.Clamp(scale, 0, Math.Max(a.Scale, b.Scale));
        return a.At(common).CompareTo(b.At(common));
    }

    /// <summary>Rounds halves away from zero and returns exactly `scale` decimals.</summary>
    public static string Round(string text, int scale)
    {
        scale = Math.Max(0, scale);
        if (DecimalDigits.Parse(text) is not { } number)
            return Invalid(scale);
        var half = number.Scale > scale ? 5 * BigInteger.Pow(10, number.Scale - scale - 1) * number.Value.Sign : 0;
        var rounded = new DecimalDigits((number with { Value = number.Value + half }).At(scale), scale);
        return rounded.ToFixed(hasSign: number.Value < 0);
    }

    /// <summary>Rounds to `scale` decimals. Does nothing if `scale` is 0 or less.</summary>
    public BigDecimal Round(int scale) => scale > 0 ? Round(ToString(), scale) : this;

    /// <summary>Returns the integer part as text.</summary>
    public string GetIntPart() => GetLeftOfDot(ToString());

    /// <summary>Returns the decimals as text.</summary>
    public string GetDecPart() => ToString().Split('.', 2) is [_, { Length: > 0 } part] ? part : ZERO;

    public static string GetLeftOfDot(string text) => text.Split('.', 2) switch
    {
        ["", _] => ZERO,
        ["-", _] => "-0",
        var parts => parts[0],
    };

    public int ToInt() => int.Parse(ToString(), CultureInfo.InvariantCulture);

    public uint ToUInt() => uint.Parse(ToString(), CultureInfo.InvariantCulture);

    public long ToLong() => long.Parse(ToString(), CultureInfo.InvariantCulture);

    public ulong ToULong() => ulong.Parse(ToString(), CultureInfo.InvariantCulture);

    public double ToDouble() => double.Parse(ToString(), CultureInfo.InvariantCulture);

    public float ToFloat() => float.Parse(ToString(), CultureInfo.InvariantCulture);

    public override string ToString() => value ?? ZERO;

    /// <summary>Compares the texts: `1.0` and `1` are not equal here, unlike with `==`.</summary>
    public bool Equals(BigDecimal other) => ToString() == other.ToString();

    public override bool Equals(object? other) => other is BigDecimal number && Equals(number);

    // The hash code is constant, because equal numbers can have different texts.
    public override int GetHashCode() => 0;

    private static DecimalDigits Sum(DecimalDigits a, DecimalDigits b)
    {
        var scale = Math.Max(a.Scale, b.Scale);
        return new DecimalDigits(a.At(scale) + b.At(scale), scale);
    }

    private static string Exact(string left, string right, int scale, Func<DecimalDigits, DecimalDigits, DecimalDigits> calculate) =>
        DecimalDigits.Parse(left) is { } a && DecimalDigits.Parse(right) is { } b ? calculate(a, b).ToString() : Invalid(scale);

    /// <summary>Returns the result for invalid input: a zero with one extra decimal, to distinguish it from a real 0.</summary>
    private static string Invalid(int scale) => scale <= 0 ? ZERO : "0." + new string('0', scale + 1);

    private static string WithoutPower(string number)
    {
        if (number.Split('E') is not [var digits, var power] || DecimalDigits.Parse(digits) is not { } parsed)
            return number;
        var scale = parsed.Scale - int.Parse(power, CultureInfo.InvariantCulture);
        return new DecimalDigits(scale < 0 ? parsed.Value * BigInteger.Pow(10, -scale) : parsed.Value, Math.Max(0, scale)).ToString();
    }
}
