using Quillmoor.Headless;
using Xunit;

namespace Quillmoor.Tests;

public sealed class SettingTests
{
    [Fact]
    public void Switches_and_language_are_kept_after_a_restart()
    {
        string home;
        using (var game = new HeadlessGame().StartToBoard())
        {
            home = game.Home;
            game.Host.CanVibrate = true;
            var panel = Open(game);
            game.Click(panel.Sound);
            game.Click(panel.Vibration);
            game.Click(panel.Language.Toggle);
            game.Advance(0.5);
            game.Click(panel.Language.Languages.Languages.GetRow(4)!);
            Assert.Equal(("français", "Réglages", 0), (panel.Language.Current.Text, panel.Heading.Text, panel.Language.ListPage.SelectedIndex));
            Assert.False(AudioMgr.Instance.IsOpenBGM);
        }

        using var again = new HeadlessGame(home).StartToBoard();
        Assert.Equal((false, false, false), (AudioMgr.Instance.IsOpenBGM, AudioMgr.Instance.IsOpenEffect, VibrateUtil.IsOpenVibration));
        Assert.Equal("français", Open(again).Language.Current.Text);
    }

    [Fact]
    public void A_blocked_graphics_card_can_be_tried_again()
    {
        using var game = new HeadlessGame().StartToBoard();
        Assert.False(Open(game).NoGraphicsCard.Visible);
        game.Screen<SettingUI>()!.RequestClose();
        game.Advance(1);
        game.Host.IsGraphicsCardBlocked = true;
        var retry = Open(game).NoGraphicsCard;
        game.Click(retry);
        Assert.False(game.Host.IsGraphicsCardBlocked || retry.Visible);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Five_taps_on_the_hidden_area_open_the_tools_for_developers_only(bool isDev)
    {
        using var game = new HeadlessGame(isDev: isDev).StartToBoard();
        var panel = Open(game);
        for (var tap = 0; tap < 5; tap++)
        {
            Assert.NotNull(game.Screen<SettingUI>());
            game.Click(panel.Tools);
        }
        Assert.Null(game.Screen<SettingUI>());
        Assert.Equal(isDev, game.Screen<QmToolsUI>() != null);
    }

    private static G010_setting.com_setting Open(HeadlessGame game)
    {
        game.Click(game.Screen<MoneyUI>()!.Panel.Settings);
        game.Advance(0.5);
        return game.Screen<SettingUI>()!.Panel;
    }
}
