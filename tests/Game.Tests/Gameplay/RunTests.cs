using Quillmoor.Headless;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class RunTests
{
    private static QMLocalDataCtrl Data => QMLocalDataCtrl.Instance;

    [Fact]
    public void A_run_ends_when_a_target_is_missed_and_can_be_revived_or_restarted()
    {
        using var game = new HeadlessGame(seed: 3).StartToLobby();
        var bot = new BotPlayer(game) { TakesOffers = false };
        var levels = ListLevels();
        Assert.True(bot.PlayUntil(() => game.Screen<GameOverUI>() != null));
        Assert.True(levels.Count > 3);
        Assert.Equal(Enumerable.Range(1, levels.Count), levels.Select(static level => level.Level));
        Assert.True(ScoreSystem.CurrentScore < ScoreSystem.TargetScore());
        // A gift of the lobby would otherwise replace the prizes of this level.
        Assert.False(PlayedGame.World.IsPassRewardOpen);
        var over = game.Screen<GameOverUI>()!.Panel;
        Assert.Equal(($"{ScoreSystem.TargetScore() - ScoreSystem.CurrentScore:N0} to the target", "New record!"), (over.Missing.ShownText, over.Best.ShownText));

        var best = ScoreSystem.CurrentScore;
        bot.Revivals = 1;
        Assert.True(bot.PlayUntil(() => levels[^1].Start == levels[^2].Start));
        Assert.Equal((levels[^2], 1, false), (levels[^1], Data.CurRevivalTimes, Data.IsStartNewGame));

        // The repeated level ends with a lower score, which is no record.
        Data.NotePassReward();
        GameDispatcher.Instance.Dispatch(GameMsg.GoRestart);
        game.Advance(1);
        Assert.Empty(Data.FetchedPassRewardLevel);
        Assert.Equal((1, 0, best, best), (Data.CurLevel, Data.Exp, Data.Max_score, PlayerDataMgr.Instance.maxScore));
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GameOverOpen);
        Assert.Equal($"Best {best:N0}", game.Screen<GameOverUI>()!.Panel.Best.ShownText);
        Assert.DoesNotContain(game.Host.Lines, static line => line.IsFault);
    }

    [Fact]
    public void The_same_seed_plays_the_same_run()
    {
        Assert.Equal(Play(), Play());

        static List<(int, int)> Play()
        {
            using var game = new HeadlessGame(seed: 5).StartToLobby();
            var levels = ListLevels();
            Assert.True(new BotPlayer(game).PlayUntil(() => levels.Count == 4));
            return levels;
        }
    }

    [Fact]
    public void Quitting_during_a_move_or_at_the_start_of_a_level_loses_neither()
    {
        string home;
        using (var played = new PlayedGame("5.1", "232", "13133", "24422"))
        {
            home = played.Game.Home;
            Data.Exp = 1000;
            played.Touch(1, 0);
            Assert.False(PlayedGame.World.IsAtRest);
        }
        using (var game = new HeadlessGame(home).StartToBoard())
        {
            Assert.Equal(["5", "2.1", "13233", "23122"], PlayedGame.Board);
            Assert.Equal(1000 + ScoreSystem.ScoreForCount(2), ScoreSystem.CurrentScore);
            GameDispatcher.Instance.Dispatch(GameMsg.GoNextLevel);
            game.Advance(0.5);
        }
        using (new HeadlessGame(home).StartToLobby())
        {
            Assert.InRange(CountGold(), 1, 40);
            Assert.Equal((2, 1000 + ScoreSystem.ScoreForCount(2)), (Data.CurLevel, ScoreSystem.CurrentScore));
            Assert.Equal(100, PlayedGame.World.LevelEntity.GetActiveCount());
        }
    }

    [Fact]
    public void An_unanswered_offer_opens_again_after_a_restart()
    {
        string home;
        using (var played = new PlayedGame("12121", "2121211"))
        {
            home = played.Game.Home;
            ScoreSystem.CurrentScore = ScoreSystem.TargetScore() - ScoreSystem.BonusFor(0) - 200;
            played.Touch(6, 0);
            Assert.True(played.Game.Host.AdvanceUntil(() => played.Game.Screen<PropPushUI>() != null));
        }
        using var game = new HeadlessGame(home).StartToLobby();
        var bot = new BotPlayer(game) { TakesOffers = false };
        Assert.True(bot.PlayUntil(() => game.Screen<PropPushUI>() != null));
        Assert.True(bot.PlayUntil(() => game.Screen<GameOverUI>() != null));
    }

    [Fact]
    public void A_run_that_was_quit_at_its_end_counts_for_the_best_score()
    {
        var (home, score) = ("", 0);
        using (var played = new PlayedGame("12121", "2121211"))
        {
            (home, Data.Exp, Data.IsFailedPushed) = (played.Game.Home, 1000, true);
            played.Touch(6, 0);
            Assert.True(played.Game.Host.AdvanceUntil(() => played.Game.Screen<GameOverUI>() != null));
            score = Data.Exp;
        }
        using var next = new HeadlessGame(home).StartToBoard();
        Assert.Equal((0, score), (Data.Exp, PlayerDataMgr.Instance.maxScore));
    }

    /// <summary>The bonus is counted for two seconds, then the level is celebrated.</summary>
    [Theory]
    [InlineData(0.3)]
    [InlineData(0.7)]
    [InlineData(1.1)]
    [InlineData(1.5)]
    [InlineData(3.5)]
    public void A_restart_while_a_level_ends_begins_a_run_that_can_be_played(double moment)
    {
        using var played = new PlayedGame("1121212");
        ScoreSystem.CurrentScore = ScoreSystem.TargetScore() - 1000;
        played.Touch(0, 0);
        Assert.True(played.Game.Host.AdvanceUntil(() => played.Game.Screen<PassRewardUI>() != null));
        played.Game.Advance(moment);
        GameDispatcher.Instance.Dispatch(GameMsg.GoRestart);
        // If the player quits now, the next start begins a new run too.
        Assert.True(Data.IsStartNewGame);
        played.Game.Advance(7);
        Assert.Equal((1, 0, null), (Data.CurLevel, Data.Exp, UIMgr.Instance.GetTopPopup()));
        // A run without a passed level is followed by a board without gold.
        Assert.Equal(0, CountGold());
        Assert.True(PlayedGame.World.LevelEntity.Root.Active);
        var (x, y) = PlayedGame.World.LevelEntity.GetLargestGroup()[0];
        played.Tap(x, y);
        Assert.NotEqual(100, PlayedGame.World.LevelEntity.GetActiveCount());
        GameDispatcher.Instance.Dispatch(GameMsg.GoNextLevel);
        Assert.InRange(CountGold(), 1, 40);
    }

    [Theory]
    [InlineData(0, typeof(ComboBonusUI), "1111111111", "1111111111", "1111111111", "23232")]
    [InlineData(10_000, typeof(FlopCardUI), "11", "23232")]
    [InlineData(-3_000, typeof(GameOverUI), "11", "23232")]
    public void Popups_of_the_board_wait_until_the_player_has_closed_other_popups(int lead, Type awaited, params string[] rows)
    {
        using var played = new PlayedGame(rows);
        Data.Exp = ScoreSystem.TargetScore() + lead;
        played.Touch(0, rows.Length - 1);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.SettingOpen);
        var settings = played.Game.Screen<SettingUI>()!;
        played.Game.Advance(10);
        Assert.Equal(settings, UIMgr.Instance.GetTopPopup());
        settings.RequestClose();
        Assert.True(played.Game.Host.AdvanceUntil(() => UIMgr.Instance.GetTopPopup()?.GetType() == awaited));
    }

    /// <summary>The move leaves five single blocks, with which a meteor could reach the missed target.</summary>
    [Theory]
    [InlineData(10_000, 2)]
    [InlineData(-2_000, 1)]
    public void The_game_continues_without_popups_that_are_switched_off(int lead, int next)
    {
        using var played = new PlayedGame("1111111111", "1111111111", "1111111111", "23232");
        foreach (var popup in new[] { "ComboBonus", "FlopCard", "FreeDiamond", "PropPush", "GameOver", "Help" })
            ModuleMgr.Instance.SetUICtrlEnabled(popup + "UICtrl", false);
        Data.HasPropTutorial = false;
        Data.Exp = ScoreSystem.TargetScore() + lead - ScoreSystem.ScoreForCount(30);
        var levels = ListLevels();
        played.Touch(0, 3);
        Assert.True(played.Game.Host.AdvanceUntil(() => levels.Count > 0 && PlayedGame.World.IsAtRest));
        Assert.Equal((next, 100), (Data.CurLevel, PlayedGame.World.LevelEntity.GetActiveCount()));
    }

    [Theory]
    [InlineData("Continue", 500)]
    [InlineData("End this run", 0)]
    public void A_run_ends_only_after_a_confirmation(string answer, int score)
    {
        using var played = new PlayedGame();
        var game = played.Game;
        Data.Exp = 500;
        game.Click(game.Screen<MainUI>()!.Panel.Pause);
        game.Advance(0.5);
        game.Click(game.Screen<PauseUI>()!.Panel.End);
        game.Advance(0.5);
        var question = game.Screen<DialogUI>()!.Panel;
        game.Click(question.Main.Title == answer ? question.Main : question.Second);
        game.Advance(3);
        Assert.Equal(score, Data.Exp);
    }

    [Fact]
    public void Each_level_has_a_higher_target_and_its_own_offer_of_a_tool()
    {
        using var played = new PlayedGame();
        var targets = new List<int>();
        for (Data.CurLevel = 1; Data.CurLevel < 60; Data.CurLevel++)
            targets.Add(ScoreSystem.TargetScore());
        Assert.Equal(targets.Order().Distinct(), targets);
        Data.IsTipsPushed = Data.IsFailedPushed = true;
        GameDispatcher.Instance.Dispatch(GameMsg.GoNextLevel);
        Assert.Equal((false, false), (Data.IsTipsPushed, Data.IsFailedPushed));
    }

    public static TheoryData<string> DamagedBoards =>
        ["", "{", """{"blockColors":[[1]]}""", JsonUtil.ToJson(new LevelData { blockColors = [.. Enumerable.Repeat(new[] { 1, 2, 3, 4, 5, GameSettingConst.BlockColorEnd, 5, 4, 3, 2 }, 10)] })];

    [Theory]
    [MemberData(nameof(DamagedBoards))]
    public void A_new_run_begins_if_the_stored_board_is_unreadable(string stored)
    {
        string home;
        using (var played = new PlayedGame())
        {
            home = played.Game.Home;
            (Data.CurLevel, Data.Exp) = (9, 5000);
            PrefsUtil.WriteString(PrefsKeyConst.lastLevel, stored);
        }
        using var game = new HeadlessGame(home).StartToBoard();
        Assert.Equal((1, 0, 100), (Data.CurLevel, Data.Exp, PlayedGame.World.LevelEntity.GetActiveCount()));
    }

    [Fact]
    public void A_new_board_has_only_the_groups_that_its_table_row_defines()
    {
        using var played = new PlayedGame();
        Data.CurLevel = 10;
        var kind = LevelGenerateVOModel.Instance.GetVO(2)!;
        (kind.countArr, kind.weightArr) = ([1], [1]);
        for (var board = 0; board < 10; board++)
        {
            PlayedGame.World.LevelGenerateSystem.GenerateLevel(2);
            Assert.InRange(Assert.Single(PlayedGame.World.LevelEntity.GetEliminableGroups()).Count, 2, kind.maxBlockSize);
        }
    }

    [Fact]
    public void The_tables_of_the_board_are_consistent()
    {
        using var played = new PlayedGame();
        Assert.True(QMAppCommonVOStatic.gpCardGetByValue >= QMAppCommonVOStatic.combo20);
        Assert.True(ScoreSystem.ScoreOfBlock(GameSettingConst.TotalBlockCount) > 0);
        for (var run = 0; run < 20; run++)
        {
            Data.CurLevel = 1 + run % QMAppCommonVOStatic.setCurLevel;
            new LevelGenerateSystem(PlayedGame.World).GenerateLevel(1);
            Assert.True(PlayedGame.World.LevelEntity.GetLargestGroup().Count < QMAppCommonVOStatic.gpCardGetByValue);
        }
    }

    private static int CountGold() => LevelEntity.Cells.Count(static cell => PlayedGame.World.LevelEntity.GetBlock(cell).BlockType == BlockType.Gold);

    private static List<(int Level, int Start)> ListLevels()
    {
        List<(int, int)> levels = [];
        UICtrlDispatcher.Instance.AddListener(UICtrlMsg.LevelChanged, () => levels.Add((Data.CurLevel, Data.LevelStartScores)));
        return levels;
    }
}
