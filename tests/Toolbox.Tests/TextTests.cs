using System.Text;

namespace Quillmoor.Tests;

public sealed class TextTests
{
    [Fact]
    public void Settings_keep_their_comments_when_they_are_saved()
    {
        var config = new IniConfig("a=1\n[s]\n# c\nb = 2 = 3\n");
        Assert.Equal(("1", "2 = 3", "# c"), (config.GetValue("a"), config.GetValue("s", "b"), config.GetEntry("s", "b")!.Comment));
        Assert.Equal(config.ToText(), new IniConfig(config.ToText()).ToText());
        Assert.Contains("4 行填写错误", Assert.Throws<FormatException>(() => config.Parse("a=1\n[s]\n# c\nx")).Message);
    }

    [Fact]
    public void Settings_are_read_from_a_file_with_a_byte_order_mark()
    {
        var path = Path.Combine(TemporaryFolder.Create(), "a.ini");
        File.WriteAllText(path, "[s]\na=1", new UTF8Encoding(encoderShouldEmitUTF8Identifier: true));
        File.SetAttributes(path, FileAttributes.ReadOnly);
        Assert.Equal("1", IniConfig.LoadFile(path, Encoding.UTF8).GetValue("s", "a"));
        Assert.Empty(IniConfig.LoadFile(path + "2", Encoding.UTF8).GetSections());
        Assert.True(File.Exists(path + "2"));
    }

    [Theory]
    [InlineData("#0f8", "00FF88FF")]
    [InlineData("#01020304", "01020304")]
    [InlineData("LightGrey", "D3D3D3FF")]
    [InlineData("#GGG", null)]
    public void Colours_are_parsed(string text, string? hex)
    {
        using var host = TestHost.Create();
        Assert.Equal(hex != null, ColorConst.ParseHtml(text, out var color));
        if (hex != null)
            Assert.Equal(hex, ColorConst.ToHex(color));
        else
            Assert.EndsWith(": " + text, Assert.Single(host.Lines).Message);
    }
}
