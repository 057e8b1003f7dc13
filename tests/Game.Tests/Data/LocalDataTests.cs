using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class LocalDataTests
{
    private readonly string home = Directory.CreateTempSubdirectory("quillmoor").FullName;

    private static QMLocalDataCtrl Local => QMLocalDataCtrl.Instance;

    [Fact]
    public void The_next_start_finds_the_board_and_the_tools()
    {
        using (Start())
        {
            Assert.Equal((1, true, 4), (Local.CurLevel, Local.IsStartNewGame, Local.PropCount.Sum()));
            Local.CurLevel = 7;
            Local.IsStartNewGame = false;
            Local.PropCount[2] = 5;
            Local.SavePropCount();
            Local.LastLevel.blockColors[9][0] = 4;
            Local.LastLevel.blockTypes[9][0] = BlockType.Gold;
            Local.SaveLastLevel();
            Assert.Equal(2, PrefsUtil.ReadInt("isStartNewGame"));
        }

        using (Start())
        {
            Assert.Equal((7, false, 5), (Local.CurLevel, Local.IsStartNewGame, Local.PropCount[2]));
            Assert.Equal((4, BlockType.Gold), (Local.LastLevel.blockColors[9][0], Local.LastLevel.blockTypes[9][0]));
        }
    }

    [Theory]
    [InlineData("propCount", "[1,2")]
    [InlineData("propCount", "[7]")]
    [InlineData("lastLevel", """{"blockColors":[[1,2]],"blockTypes":[null]}""")]
    [InlineData("lastLevel", "")]
    public void What_cannot_be_read_begins_anew_and_leaves_the_rest(string key, string text)
    {
        using var host = Start();
        PrefsUtil.WriteInt("curLevel", 7);
        PrefsUtil.WriteString(key, text);

        Assert.Equal([1, 1, 1, 1], Local.PropCount);
        Assert.True(Local.LastLevel.IsWhole());
        Assert.Equal(7, Local.CurLevel);
        Assert.NotEqual(text, PrefsUtil.ReadString(key));
    }

    [Theory]
    [InlineData("ja", "Level", "レベル")]
    [InlineData("ms", "Target", "Sasaran")]
    [InlineData("ja", "guidance_14", "Have fun!")]
    [InlineData("xx", "Target", "Target")]
    [InlineData("ja", "no such text", "no such text")]
    public void A_text_comes_in_the_players_language_or_in_English(string language, string key, string text)
    {
        using var host = Start();
        AppConst.Instance.SwitchLanguage = language;

        Assert.Equal(text, LangueText.GetText(key));
        AppConst.Instance.MultiLanguage = false;
        Assert.Equal(text, LangueText.GetText(key));
        Assert.Equal("design", LangueText.GetText(key, "design"));
    }

    [Theory]
    [InlineData("de", "Optionen", "Ton", "Datenschutz")]
    [InlineData("@in", "Setelan", "Suara", "Privasi")]
    [InlineData("en", "Settings", "Sound", "Privacy")]
    public void A_screen_shows_the_texts_of_the_language(string language, string heading, string row, string button)
    {
        using var host = Start();
        var packages = host.Run.UI.Packages;
        packages.SetStrings(host.Run.Resources.Load<TextAsset>("Data/MultiLanguage/" + language)!.Text);

        var screen = packages.Create("G010_setting", "com_setting")!;
        var texts = screen.Children.Select(child => child is UIButton item ? item.Title : (child as UIText)?.Text).ToList();

        Assert.Contains(heading, texts);
        Assert.Contains(row, texts);
        Assert.Contains(button, texts);
    }

    private HeadlessHost Start()
    {
        var host = TestGame.CreateRun(home);
        Game.Start(host.Run);
        return host;
    }
}
