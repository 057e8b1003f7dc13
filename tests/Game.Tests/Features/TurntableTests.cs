using Quillmoor.Headless;
using Xunit;

namespace Quillmoor.Tests;

public sealed class TurntableTests
{
    [Fact]
    public void The_wheel_stops_on_the_prize_that_it_pays_and_cannot_be_closed_while_it_spins()
    {
        using var game = new HeadlessGame().StartToBoard();
        game.Click(game.Screen<MoneyUI>()!.Panel.Spin);
        game.Advance(0.5);
        var panel = game.Screen<GameTurntableUI>()!.Panel;
        var slots = ModuleMgr.Instance.GetModel<GameTurntableModel>().Slots;
        // The picture of the wheel shows these kinds.
        Assert.Equal([2, 1, 2, 2, 1, 2, 1, 2], slots.Select(static slot => slot.Type));
        var kinds = new HashSet<int>();
        for (var turn = 1; turn <= 5 || kinds.Count < 2; turn++)
        {
            var (diamonds, cash) = (PlayerDataMgr.Instance.diamond, PlayerDataMgr.Instance.PPCoin);
            game.Click(panel.Spin);
            game.Advance(2);
            game.Click(panel.Spin);
            game.Click(panel.Close);
            game.Advance(8);
            var slot = slots[(int)(-panel.Wheel.Plate.Rotation / 45)];
            kinds.Add(slot.Type);
            var won = slot.Type == GameTurntableModel.Cash ? PlayerDataMgr.Instance.PPCoin - cash : PlayerDataMgr.Instance.diamond - diamonds;
            Assert.Equal((slot.TurbValue, turn), (won, PlayerDataMgr.Instance.watchAdCount));
        }
        game.Click(panel.Close);
        Assert.Null(game.Screen<GameTurntableUI>());
        Assert.Equal(SoundNames.bgm_MainScene, AudioMgr.Instance.BgmName);
    }
}
