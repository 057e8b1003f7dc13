using System.Text;

namespace Quillmoor.Tests;

public sealed class TextTests
{
    [Theory]
    [InlineData("short", 999, "999")]
    [InlineData("short", 1000, "1000")]
    [InlineData("short", 1001, "1K")]
    [InlineData("short", 1_500_000, "1M")]
    [InlineData("short", 0.5, "0")]
    [InlineData("suffix", 999, "999")]
    [InlineData("suffix", 1234, "1.23K")]
    [InlineData("suffix", 123456, "123.46K")]
    [InlineData("suffix", 1234567, "1.23M")]
    [InlineData("suffix", 2e42, "2.00aj ")]
    [InlineData("grouped", 999999, "999,999")]
    [InlineData("grouped", 1_000_000, "1,000,000")]
    [InlineData("grouped", 1_000_001, "1,001K")]
    [InlineData("grouped", 1_234_567_890, "1,235M")]
    [InlineData("separator", 1234567, "1,234,567")]
    [InlineData("separator", 12345678, "12,346K")]
    [InlineData("text", 1234567.89, "1,234K")]
    [InlineData("short", double.PositiveInfinity, "∞")]
    [InlineData("suffix", double.PositiveInfinity, "∞")]
    [InlineData("separator", double.PositiveInfinity, "∞")]
    public void Large_numbers_are_shortened(string form, double value, string text) => Assert.Equal(text, form switch
    {
        "short" => NumberFormatUtil.FormatShort(value),
        "suffix" => NumberFormatUtil.FormatWithSuffix(value, 2, 3),
        "grouped" => NumberFormatUtil.FormatGrouped((long)value),
        "separator" => NumberFormatUtil.FormatWithSeparator(value, ","),
        _ => NumberFormatUtil.FormatGroupedText(value.ToString(System.Globalization.CultureInfo.InvariantCulture)),
    });

    [Theory]
    [InlineData("12", "int", 12)]
    [InlineData("12.5", "int", 0)]
    [InlineData("99999999999", "int", 0)]
    [InlineData(null, "double", 0.0)]
    [InlineData("12.5", "double", 12.5)]
    [InlineData("12,5", "float", 0f)]
    [InlineData("NaN", "float", 0f)]
    [InlineData("1e99", "float", 0f)]
    [InlineData(" -1.5e1 ", "float", -15f)]
    [InlineData("7", "ushort", (ushort)7)]
    [InlineData("yes", "bool", false)]
    [InlineData("TRUE", "bool", true)]
    [InlineData("7", "Int32", null)]
    public void Table_texts_are_converted_to_values(string? text, string type, object? value) =>
        Assert.Equal(value, ConvertUtil.ToTypedValue(text, type));

    [Fact]
    public void Lists_in_a_text_are_split()
    {
        Assert.Equal(["1", "2", "3"], ListTextUtil.SplitList("[1, 2 ,3]"));
        Assert.Equal([["1", "2", ""], ["3", "4"]], ListTextUtil.SplitNestedList("[1,2],[3,4]"));
        Assert.Equal("d", ListTextUtil.SplitPairs("{a,b},{c,d},{e}")["c"]);
    }

    [Fact]
    public void A_number_beyond_the_last_suffix_keeps_its_remaining_digits() =>
        Assert.Equal(82 + 27 + 2, NumberFormatUtil.FormatGroupedText(new string('9', 400)).Length);
}
