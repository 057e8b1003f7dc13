using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class LocalDataTests
{
    private readonly string home = TemporaryFolder.Create();

    private static QMLocalDataCtrl Local => QMLocalDataCtrl.Instance;

    [Fact]
    public void The_next_start_restores_the_board_and_the_tools()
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
    [InlineData("level", "high")]
    [InlineData("UIMgr_switchLanguage", "{broken")]
    public void An_unreadable_value_is_reset_and_the_others_are_kept(string key, string text)
    {
        using (TestGame.CreateRun(home))
        {
            PrefsUtil.WriteInt("curLevel", 7);
            PrefsUtil.WriteString(key, text);
        }

        using var host = Start();
        Assert.Equal([1, 1, 1, 1], Local.PropCount);
        Assert.True(Local.LastLevel.IsWhole());
        Assert.Equal((1, 7), (Local.Level, Local.CurLevel));
        Assert.Equal("en", UIMgr.Instance.UILanguage);
    }

    [Theory]
    [InlineData("ja", "Level", "レベル")]
    [InlineData("ms", "Target", "Sasaran")]
    [InlineData("xx", "Target", "Target")]
    [InlineData("ja", "no such text", "no such text")]
    public void A_text_is_in_the_players_language_or_in_English(string language, string key, string text)
    {
        using var host = Start();
        AppConst.Instance.SwitchLanguage = language;

        Assert.Equal(text, LangueText.GetText(key));
        AppConst.Instance.MultiLanguage = false;
        Assert.Equal(text, LangueText.GetText(key));
        Assert.Equal("design", LangueText.GetText(key, "design"));
    }

    [Theory]
    [InlineData("de", "Optionen", "Ton", "Datenschutz", "Hammer")]
    [InlineData("@in", "Setelan", "Suara", "Privasi", "Palu")]
    public void A_new_language_applies_to_every_text_and_to_the_next_start(string language, string heading, string row, string button, string tool)
    {
        using (var host = Start())
        {
            var screen = host.Run.UI.Packages.Create("G010_setting", "com_setting")!;
            host.Run.UI.AddChild(screen);
            UIMgr.Instance.SetSwitchLanguage(language);

            var texts = screen.Children.Select(child => child is UIButton item ? item.Title : (child as UIText)?.Text).ToList();
            Assert.Superset(new HashSet<string?> { heading, row, button }, texts.ToHashSet());
            Assert.Equal(tool, LangueText.GetText("Hammer"));
        }

        using (Start())
        {
            Assert.Equal(tool, LangueText.GetText("Hammer"));
            UIMgr.Instance.SetSwitchLanguage("en");
            Assert.Equal("Hammer", LangueText.GetText("Hammer"));
        }
    }

    [Fact]
    public void A_click_on_a_language_in_the_list_switches_to_it()
    {
        using var host = Start();
        var choice = G010_setting.com_language.CreateInstance()!;
        choice.SortingOrder = 10000;
        host.Run.UI.AddChild(choice);
        Assert.Equal("English", LangueCtrl.SetMultiLangueSwitchGList(choice.Languages));
        host.Advance(0.5);

        var row = choice.Languages.GetRow(3)!;
        var at = row.LocalToRoot(row.Size / 2);
        host.Click(at.X, at.Y);
        Assert.Equal("es", UIMgr.Instance.UILanguage);
        Assert.Equal("Español", LangueCtrl.SetMultiLangueSwitchGList(choice.Languages));
    }

    private HeadlessHost Start()
    {
        var host = TestGame.CreateRun(home);
        Game.Start(host.Run);
        return host;
    }
}
