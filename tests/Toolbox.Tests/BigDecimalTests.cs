namespace Quillmoor.Tests;

public sealed class BigDecimalTests
{
    [Theory]
    [InlineData("0.1", '+', "0.2", "0.3")]
    [InlineData("1.50", '+', "1.50", "3")]
    [InlineData("-5", '+', "5", "0")]
    [InlineData("99999999999999999999", '+', "007", "100000000000000000006")]
    [InlineData("-0.5", '-', "0.5", "-1")]
    [InlineData("1.25", '*', "-2", "-2.5")]
    [InlineData("0", '*', "-3", "0")]
    [InlineData("2", '/', "4", "0.5")]
    [InlineData("1", '/', "0.05", "20")]
    [InlineData("17", '%', "5", "2")]
    [InlineData("-10", '%', "5", "-0")]
    [InlineData("17.9", '%', "5.7", "2")]
    [InlineData("5", '%', "0", "0")]
    [InlineData("2", '^', "10", "1024")]
    [InlineData("-1.5", '^', "3.9", "-3.375")]
    [InlineData("7", '^', "0", "1")]
    [InlineData("-1", '^', "9999999999", "-1")]
    [InlineData("2", '^', "-1", "0")]
    [InlineData("1,5", '^', "1", "0")]
    public void Operators_are_exact(string left, char sign, string right, string expected)
    {
        BigDecimal a = left, b = right;
        var result = sign switch { '+' => a + b, '-' => a - b, '*' => a * b, '/' => a / b, '%' => a % b, _ => a ^ b };
        Assert.Equal(expected, result.ToString());
    }

    [Theory]
    [InlineData("1", "3", 5, "0.33333")]
    [InlineData("-7", "2", 0, "-3")]
    [InlineData("0.001", "1", 2, "0")]
    [InlineData("", "1", 2, "0.000")]
    [InlineData("x", "1", 2, "0")]
    [InlineData("1", "0.00", 2, "Division By ZERO")]
    [InlineData("1", "", 2, "Divide By ZERO")]
    public void A_quotient_is_truncated(string left, string right, int scale, string expected)
    {
        if (expected.Contains("ZERO"))
            Assert.Equal(expected, Assert.Throws<DivideByZeroException>(() => BigDecimal.Divide(left, right, scale)).Message);
        else
            Assert.Equal(expected, BigDecimal.Divide(left, right, scale));
    }

    [Theory]
    [InlineData("007", "7", 0)]
    [InlineData("abc", "5", 0)]
    [InlineData("-1", "0.5", -1)]
    [InlineData("-2", "-1.5", -1)]
    [InlineData("-0.0", "0", -1)]
    [InlineData("+1.239", "1.23", 0)]
    [InlineData("1.24", "1.23", 1)]
    public void Two_texts_are_compared_as_numbers(string left, string right, int expected) =>
        Assert.Equal(expected, BigDecimal.CompareTo(left, right, scale: 2));

    [Theory]
    [InlineData("1.26", 1, "1.3")]
    [InlineData("-1.25", 1, "-1.3")]
    [InlineData("0.999", 2, "1.00")]
    [InlineData("5", 2, "5.00")]
    [InlineData("-0.04", 1, "-0.0")]
    [InlineData("-0.00", 1, "0.0")]
    [InlineData("1e5", 1, "0.00")]
    [InlineData("2.5", 0, "3")]
    public void A_rounded_number_has_all_decimals(string text, int scale, string expected) =>
        Assert.Equal(expected, BigDecimal.Round(text, scale));

    [Theory]
    [InlineData("-.5", "-0", "5")]
    [InlineData("1.", "1", "0")]
    [InlineData(".25", "0", "25")]
    [InlineData("12", "12", "0")]
    public void Integer_part_and_decimals_are_separated(string text, string whole, string behind) =>
        Assert.Equal((whole, behind), (new BigDecimal(text).GetIntPart(), new BigDecimal(text).GetDecPart()));

    [Fact]
    public void Every_number_type_is_converted()
    {
        BigDecimal[] numbers = [default, 3, 4u, ulong.MaxValue, 0.1f, 1.5e-7, -2e20, 'x'];
        Assert.Equal("0 3 4 18446744073709551615 0.1 0.00000015 -200000000000000000000 x", string.Join(' ', numbers));
        Assert.True(new BigDecimal("1.0") == 1 && !new BigDecimal("1.0").Equals(1));
        Assert.Throws<FormatException>(() => new BigDecimal("1.5").ToInt());
    }
}
