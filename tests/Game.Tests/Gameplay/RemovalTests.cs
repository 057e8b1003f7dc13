using Quillmoor.Engine;
using Quillmoor.Headless;
using Quillmoor.LocalServer;
using Xunit;

namespace Quillmoor.Tests;

public sealed class RemovalTests
{
    private static readonly (string[] Before, (int X, int Y) Tap, string[] After, int Removed)[] Cases =
    [
        (["5.1", "232", "13133", "24422"], (1, 0), ["5", "2.1", "13233", "23122"], 2),
        (["1225", "12215"], (2, 0), ["15", "115"], 4),
        (["12155"], (1, 0), ["12155"], 0),
    ];

    [Theory]
    [InlineData(-1, true, false)]
    [InlineData(0, true, true)]
    [InlineData(0, false, false)]
    public void A_large_group_brings_a_bonus(int more, bool hasRewards, bool hasBonus)
    {
        using var played = new PlayedGame();
        var blocks = new string('1', QMAppCommonVOStatic.gpCardGetByValue + more);
        PlayedGame.Put([.. blocks.Chunk(LevelData.Size).Reverse().Select(static row => new string(row))]);
        QMLocalDataCtrl.Instance.HasBoardRewards = hasRewards;
        played.Touch(0, 0);
        played.Game.Advance(6);
        Assert.Equal(hasBonus, played.Game.Screen<ComboBonusUI>() != null);
    }

    [Fact]
    public void A_tap_removes_a_group_and_the_other_blocks_close_the_gaps()
    {
        using var played = new PlayedGame();
        foreach (var (before, (x, y), after, removed) in Cases)
        {
            PlayedGame.Put(before);
            var start = ScoreSystem.CurrentScore;
            played.Tap(x, y);
            Assert.Equal(after, PlayedGame.Board);
            Assert.Equal(ScoreSystem.ScoreForCount(removed), ScoreSystem.CurrentScore - start);
        }
    }

    [Fact]
    public void A_failing_listener_does_not_block_the_board()
    {
        using var played = new PlayedGame("1123", "3344");
        PlayedGame.World.LevelEntity.GetBlock((0, 1)).SetBlockType(BlockType.Chest);
        GameDispatcher.Instance.AddListener(GameMsg.ChestEliminated, Fail);
        GameDispatcher.Instance.AddPriorityListener(GameMsg.EliminateEnd, Fail);
        played.Tap(0, 1);
        Assert.True(BotPlayer.CanTap);
        Assert.Equal(["..23", "3344"], PlayedGame.Board);
        Assert.Equal(2, played.Game.Errors.Count());

        static void Fail() => throw new InvalidOperationException("on purpose");
    }

    [Fact]
    public void Reaching_the_target_is_celebrated_once_and_the_level_continues()
    {
        using var played = new PlayedGame("3.54", "2145", "1135");
        var celebrations = 0;
        UICtrlDispatcher.Instance.AddListener(UICtrlMsg.StageClear, () => celebrations++);
        var goal = played.Game.Screen<TopBarUI>()!.Panel.GoalPage;
        ScoreSystem.CurrentScore = ScoreSystem.TargetScore() - ScoreSystem.ScoreForCount(3);
        Assert.Equal(0, goal.SelectedIndex);
        played.Tap(0, 0);
        Assert.Equal((1, 1, true), (celebrations, goal.SelectedIndex, BotPlayer.CanTap));
        PlayedGame.Put("3.54", "2145", "1135");
        played.Tap(0, 0);
        Assert.Equal(1, celebrations);
    }

    [Fact]
    public void A_target_that_only_the_bonus_reaches_is_ticked_off_when_it_is_celebrated()
    {
        using var played = new PlayedGame("11");
        var goal = played.Game.Screen<TopBarUI>()!.Panel.GoalPage;
        ScoreSystem.CurrentScore = ScoreSystem.TargetScore() - 1000;
        played.Touch(0, 0);
        Assert.True(played.Game.Host.AdvanceUntil(static () => ScoreSystem.IsTargetReached));
        Assert.Equal(0, goal.SelectedIndex);
        played.Game.Advance(1);
        Assert.Equal(1, goal.SelectedIndex);
    }

    /// <summary>Simulates a slow computer: one long frame, or long frames all the time.</summary>
    [Fact]
    public void After_slow_frames_every_block_is_in_its_cell()
    {
        using var played = new PlayedGame();
        for (var moment = 0.1; moment < 1; moment += 0.1)
            Play(moment, static run => run.Step(0.3));
        for (var frame = 0.03; frame < 0.12; frame += 0.01)
        {
            Play(0, run =>
            {
                while (!PlayedGame.World.IsAtRest)
                    run.Step(frame);
            });
        }

        void Play(double moment, Action<GameRun> slow)
        {
            PlayedGame.Put("..2", "..1", "..1", "..1", ".41", ".21", "1115");
            played.Touch(0, 0);
            played.Game.Advance(moment);
            slow(played.Game.Host.Run);
            played.Game.Host.AdvanceUntil(static () => PlayedGame.World.IsAtRest);
            played.Game.Advance(0.1);
            Assert.Equal(["4", "225"], PlayedGame.Board);
            Assert.All(LevelEntity.Cells, static cell => Assert.Equal(LevelEntity.GetCellPosition(cell), PlayedGame.World.LevelEntity.GetBlock(cell).BlockObject.LocalPosition));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Gold_pays_diamonds_or_cash_when_it_has_reached_its_balance(bool isCashOn)
    {
        var settings = ServerSettings.Load();
        settings.GiftsSwitch = isCashOn;
        using var played = new PlayedGame(new HeadlessGame(settings: settings), "111111111", "122");
        QMAppCommonVOModel.Instance.GetVOList().Single(static row => row.staticKey == "EachFlyOpenPayple").staticValue = 1;
        foreach (var cell in LevelEntity.Cells)
            PlayedGame.World.LevelEntity.GetBlock(cell).SetBlockType(BlockType.Gold);
        var player = PlayerDataMgr.Instance;
        var (diamonds, cash) = (player.diamond, player.PPCoin);
        played.Touch(0, 0);
        played.Game.Advance(4);
        Assert.Equal(isCashOn ? 0 : 10 * QMAppCommonVOStatic.GoldBlockReward, player.diamond - diamonds);
        Assert.Equal(isCashOn, player.PPCoin - cash >= 1);
    }

    /// <summary>A player who quits during a removal finds the move complete.</summary>
    [Fact]
    public void The_result_of_a_move_is_stored_before_its_animation_ends()
    {
        using var played = new PlayedGame("5.1", "232", "13133", "24422");
        played.Touch(1, 0);
        Assert.False(PlayedGame.World.IsAtRest);
        var stored = QMLocalDataCtrl.Instance.LastLevel;
        played.Game.Host.AdvanceUntil(() => PlayedGame.World.IsAtRest);
        PlayedGame.World.SaveSystem.SaveLevel();
        Assert.Equal(QMLocalDataCtrl.Instance.LastLevel.blockColors, stored.blockColors);
        Assert.Equal(ScoreSystem.ScoreForCount(2), QMLocalDataCtrl.Instance.LoadScores);
    }
}
