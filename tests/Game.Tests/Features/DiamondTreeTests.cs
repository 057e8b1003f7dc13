using Quillmoor.Headless;
using Xunit;

namespace Quillmoor.Tests;

public sealed class DiamondTreeTests
{
    [Fact]
    public void A_ripe_tree_shows_a_dot_and_pays_once_until_it_has_grown_again()
    {
        using var game = new HeadlessGame().StartToBoard();
        var button = game.Screen<MoneyUI>()!.Panel.Tree;
        Assert.Equal((1, "Lv. 1"), (button.DotPage.SelectedIndex, button.Level.ShownText));
        game.Click(button);
        game.Advance(0.5);
        var panel = game.Screen<DiamondTreeUI>()!.Panel;
        game.Click(panel.HarvestMore);
        game.Click(panel.HarvestMore);
        game.Advance(5);
        var harvest = ModuleMgr.Instance.GetModel<DiamondTreeModel>().RewardValue;
        Assert.Equal((2 * harvest, 1), (PlayerDataMgr.Instance.diamond, PlayerDataMgr.Instance.watchAdCount));
        Assert.Equal(0, button.DotPage.SelectedIndex);

        game.Click(button);
        game.Advance(0.5);
        panel = game.Screen<DiamondTreeUI>()!.Panel;
        Assert.Equal(("growing", "00:19"), (panel.StatePage.SelectedPage, panel.Countdown.Countdown.Text[..5]));
        game.Advance(ExchangeCommonVOStatic.DiamondsTreeTime);
        Assert.Equal(("ripe", 1), (panel.StatePage.SelectedPage, button.DotPage.SelectedIndex));
    }
}
