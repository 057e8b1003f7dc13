using System.Text;

namespace Quillmoor.Tests;

public sealed class WordTests
{
    [Theory]
    [InlineData("ab", "xaby", "x**y", "x**y")]
    [InlineData("ab", "a aab", "a a**", "a a**")]
    [InlineData("abc ab", "abcd", "**cd", "***d")]
    [InlineData("abcd bc", "abc", "a**", "a**")]
    [InlineData("ab  ab", "Ab, ba", "Ab, ba", "Ab, ba")]
    [InlineData("ab", "", "", "")]
    public void Listed_words_are_covered(string words, string text, string byTree, string byList)
    {
        var (tree, list) = (new WordFilter(words.Split(' ')), new WordListFilter([null, .. words.Split(' ').Select(static word => $" {word} ")]));
        Assert.Equal((byTree, byList), (tree.Replace(text), list.Replace(text)));
        Assert.Equal((byTree != text, byList == text), (tree.Check(text), list.Check(text)));
    }

    [Fact]
    public void A_format_fills_its_places()
    {
        using var host = TestHost.Create();
        Assert.Equal("a 1 b <7>", StringFormatUtil.Format("a {0} b {1}", 1, new Inner()));
        Assert.Equal("1.500", FormatUtil.Format("{0:0.00}{3}", 1.5));
        Assert.Throws<ArgumentOutOfRangeException>(() => FormatUtil.Format(new string('x', 51)));
        Assert.Equal("Format is invalid.", Assert.Throws<ArgumentException>(() => StringFormatUtil.Format(null, null)).Message);
        var filled = NoAllocFormatUtil.Format("{0}", 5);
        Assert.Equal((2048, "5", ""), (filled.Length, filled.TrimEnd(), NoAllocFormatUtil.Format(null)));
        Assert.Same(filled, NoAllocFormatUtil.Current);
    }

    [Theory]
    [InlineData("12,5", 0)]
    [InlineData("NaN", 0)]
    [InlineData("1e99", 0)]
    [InlineData(" -1.5e1 ", -15)]
    public void Only_a_plain_number_is_taken(string text, float value) => Assert.Equal(value, ConvertUtil.ToFloat(text));

    [Theory]
    [InlineData("#0f8", "00FF88FF")]
    [InlineData("#01020304", "01020304")]
    [InlineData("LightGrey", "D3D3D3FF")]
    [InlineData("#GGG", null)]
    public void Colours_are_read_from_texts(string text, string? hex)
    {
        using var host = TestHost.Create();
        Assert.Equal(hex != null, ColorConst.ParseHtml(text, out var color));
        if (hex != null)
            Assert.Equal(hex, ColorConst.ToHex(color));
        else
            Assert.EndsWith(": " + text, Assert.Single(host.Lines).Message);
    }

    [Fact]
    public void Settings_are_read_from_a_file_that_others_wrote()
    {
        var path = Path.Combine(TemporaryFolder.Create(), "a.ini");
        File.WriteAllText(path, "[s]\na=1", new UTF8Encoding(encoderShouldEmitUTF8Identifier: true));
        File.SetAttributes(path, FileAttributes.ReadOnly);
        Assert.Equal("1", IniConfig.LoadFile(path, Encoding.UTF8).GetValue("s", "a"));
        Assert.Empty(IniConfig.LoadFile(path + "2", Encoding.UTF8).GetSections());
        Assert.True(File.Exists(path + "2"));
    }

    [Fact]
    public void Things_are_found_by_their_names()
    {
        Assert.Equal(("seven", null), (ReflectionUtil.GetDescription(Marked.Seven), ReflectionUtil.GetDescription(Marked.None)));
        var assembly = typeof(WordTests).Assembly.GetName().Name!;
        Assert.Equal([typeof(Marked)], ReflectionUtil.FindTypesWithAttribute(typeof(FlagsAttribute), assembly));
        Assert.Null(ReflectionUtil.FindTypesWithAttribute(typeof(FlagsAttribute), "Nowhere"));
        Assert.Equal(6, ReflectionUtil.InvokeStaticDelegate(typeof(Inner), nameof(Inner.Double), 3));
        Assert.Null(ReflectionUtil.InvokeStaticDelegate(typeof(Inner), "Triple", 3));
        Assert.Equal((false, true), (CharCheckUtil.HasOtherChars("Abc123"), CharCheckUtil.HasOtherChars("abc-1")));
    }

    [Flags]
    private enum Marked
    {
        None = 0,
        [System.ComponentModel.Description("seven")]
        Seven = 7,
    }

    private sealed class Inner
    {
        public static readonly Func<int, int> Double = static value => value * 2;

        public override string ToString() => StringFormatUtil.Format("<{0}>", 7);
    }
}
