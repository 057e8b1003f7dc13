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
    public void Listed_words_are_masked(string words, string text, string byTree, string byList)
    {
        var tree = new WordFilter(words.Split(' '));
        var list = new WordListFilter([null, .. words.Split(' ').Select(static word => $" {word} ")]);
        Assert.Equal((byTree, byList), (tree.Replace(text), list.Replace(text)));
        Assert.Equal((byTree != text, byList == text), (tree.Check(text), list.Check(text)));
    }

    [Fact]
    public void Placeholders_are_filled()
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

    [Fact]
    public void Types_and_members_are_found_by_name_or_attribute()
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
