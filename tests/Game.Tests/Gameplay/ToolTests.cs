using System.Numerics;
using Quillmoor.Headless;
using SkiaSharp;
using Xunit;

namespace Quillmoor.Tests;

public sealed class ToolTests
{
    private static QMLocalDataCtrl Data => QMLocalDataCtrl.Instance;

    [Fact]
    public void The_hammer_removes_a_block_at_the_second_tap_and_the_next_one_costs_diamonds()
    {
        using var played = new PlayedGame("2.33", "12123");
        var game = played.Game;
        var bar = game.Screen<TopBarUI>()!.Panel;
        game.DoubleClick(bar.Hammer);
        played.Tap(2, 0);
        played.Tap(0, 0);
        game.Host.ScreenSize = new SKSizeI(600, 1280);
        game.Advance(0.1);
        var hammer = game.Screen<HammerPropUI>()!.Panel.Animation;
        Assert.Equal(game.Host.Run.UI.Size, game.Screen<HammerPropUI>()!.Panel.Size);
        Assert.Equal(CameraMgr.Instance.WorldToUIRoot(LevelEntity.GetCellPosition((0, 0))), hammer.LocalToRoot(hammer.Size / 2));
        Assert.Equal(["2.33", "12123"], PlayedGame.Board);
        game.Click(bar.Hammer);
        Assert.False(PlayedGame.World.PropSystem.IsPropSelected);
        game.Advance(0.5);
        game.Click(bar.Hammer);
        played.Tap(0, 0);
        Assert.Equal(["2.33", "12123"], PlayedGame.Board);
        played.Tap(0, 0);
        Assert.Equal(["..33", "22123"], PlayedGame.Board);
        Assert.Equal((0, 1, "x0"), (Data.PropCount[PropSystem.Hammer], Data.CurPropTimes[PropSystem.Hammer], bar.Hammer.Title));

        game.Click(bar.Hammer);
        var window = game.Screen<GetPropWindowUI>()!;
        game.Advance(0.5);
        game.Click(window.Panel.Diamonds);
        Assert.False(window.IsClosed);
        PlayerDataMgr.Instance.diamond = QMAppCommonVOStatic.PropConsumeCredit;
        game.Click(window.Panel.Diamonds);
        Assert.Equal((true, 0f, true), (window.IsClosed, PlayerDataMgr.Instance.diamond, PlayedGame.World.PropSystem.IsPropSelected));
    }

    [Fact]
    public void The_meteor_removes_single_blocks()
    {
        using var played = new PlayedGame("1212133333");
        played.Game.Click(played.Game.Screen<TopBarUI>()!.Panel.Meteor);
        played.Game.Host.AdvanceUntil(static () => PlayedGame.World.IsAtRest, 5);
        Assert.Equal(["33333"], PlayedGame.Board);
    }

    [Fact]
    public void The_brush_gives_the_chosen_block_another_colour()
    {
        using var played = new PlayedGame("12311");
        var game = played.Game;
        ScoreSystem.CurrentScore = ScoreSystem.TargetScore() - ScoreSystem.BonusFor(5) - 1;
        game.Click(game.Screen<TopBarUI>()!.Panel.Brush);
        played.Tap(4, 0);
        var colors = game.Screen<BrushPropUI>()!.Panel.Palette.Colors;
        Assert.Equal(GameSettingConst.BlockColorCount, colors.ItemCount);
        game.Click(colors.GetRow(1)!);
        Assert.Equal(["12313"], PlayedGame.Board);
        Assert.Equal((0, null), (Data.PropCount[PropSystem.Brush], game.Screen<BrushPropUI>()));
        // The brush has split the last pair.
        Assert.NotNull(game.Screen<PropPushUI>());
    }

    [Fact]
    public void A_chosen_tool_says_what_to_do()
    {
        using var played = new PlayedGame("12311");
        var game = played.Game;
        var bar = game.Screen<TopBarUI>()!.Panel;
        game.Click(bar.Brush);
        Assert.Equal("Brush: Choose a block...", Tip());
        UIMgr.Instance.SetSwitchLanguage("de");
        Assert.Equal("Pinsel: Wähle einen Block...", Tip());
        UIMgr.Instance.SetSwitchLanguage("en");
        played.Tap(4, 0);
        Assert.Equal("Brush: Choose a color you want...", Tip());
        game.Click(bar.Hammer);
        played.Tap(4, 0);
        Assert.Equal("Hammer: Choose a block to pop...", Tip());
        // The second instruction covers no tool, even in the lowest row.
        var line = game.Screen<HammerPropUI>()!.Panel.Again;
        Assert.True(line.LocalToRoot(line.Size).Y < bar.Hammer.LocalToRoot(Vector2.Zero).Y);
        game.Click(bar.Brush);
        game.Click(bar.Brush);
        Assert.Null(Tip());

        string? Tip() => bar.ToolPage.SelectedIndex == 1 ? bar.Tip.ShownText : null;
    }

    [Fact]
    public void The_animation_of_a_shuffle_waits_until_the_board_is_visible()
    {
        using var played = new PlayedGame("12");
        var game = played.Game;
        Data.PropCount[PropSystem.Reset] = 0;
        game.Click(game.Screen<TopBarUI>()!.Panel.Swap);
        game.Advance(0.5);
        var place = LevelEntity.GetCellPosition((0, 0));
        game.Click(game.Screen<GetPropWindowUI>()!.Panel.Watch);
        var block = PlayedGame.World.LevelEntity.GetBlock((1, 0)).BlockObject;
        Assert.Equal((false, place), (GamePlayWorld.IsBoardSeen, block.LocalPosition));
        Assert.Equal(["21"], PlayedGame.Board);
        game.Advance(1);
        Assert.Equal(LevelEntity.GetCellPosition((1, 0)), block.LocalPosition);
    }

    /// <summary>Removes the pair of fours. The score is then `missing` points below the target.</summary>
    [Theory]
    [InlineData(true, 1200, null, "44", "12121")]
    [InlineData(true, 1210, "meteor", "44", "12121")]
    [InlineData(true, 1520, "meteor", "44", "12121")]
    [InlineData(true, 1530, null, "44", "12121")]
    [InlineData(true, 1500, "meteor", "44", "121212")]
    [InlineData(true, 1510, null, "44", "121212")]
    [InlineData(true, 1580, "meteor", "44", "12351235")]
    [InlineData(true, 1590, null, "44", "12351235")]
    [InlineData(true, 1720, "shuffle", "44", "1234512345", "3451234512")]
    [InlineData(true, 1730, null, "44", "1234512345", "3451234512")]
    [InlineData(false, 1380, null, "44", "121133")]
    [InlineData(false, 1390, "meteor", "44", "121133")]
    [InlineData(false, 1480, null, "44", "122133")]
    [InlineData(false, 1300, null, "44", "11", "52", "53")]
    [InlineData(false, 1580, null, "44", "3333333335", "1212121212")]
    [InlineData(false, 1590, "shuffle", "44", "3333333335", "1212121212")]
    [InlineData(false, 1970, "shuffle", "44", "3333333335", "1212121212")]
    [InlineData(false, 1980, null, "44", "3333333335", "1212121212")]
    [InlineData(false, 1800, null, "44", "3333333333", "1212121212")]
    public void A_tool_is_offered_only_if_it_helps(bool isLast, int missing, string? offered, params string[] rows)
    {
        using var played = new PlayedGame(rows);
        Data.IsTipsPushed = isLast;
        ScoreSystem.CurrentScore = ScoreSystem.TargetScore() - missing - ScoreSystem.ScoreForCount(2);
        played.Touch(0, rows.Length - 1);
        Assert.True(played.Game.Host.AdvanceUntil(() => PlayedGame.World.IsAtRest || played.Game.Screen<PropPushUI>() != null || played.Game.Screen<PassRewardUI>() != null));
        var offer = played.Game.Screen<PropPushUI>()?.Panel.OfferPage.SelectedIndex;
        Assert.Equal((offered, isLast && offered == null), (offer switch { 0 => "shuffle", 1 => "meteor", _ => null }, played.Game.Screen<PassRewardUI>() != null));
    }

    [Fact]
    public void A_player_without_moves_is_rescued_once_before_the_level_ends()
    {
        using var played = new PlayedGame("12121", "2121211");
        var game = played.Game;
        ScoreSystem.CurrentScore = ScoreSystem.TargetScore() - ScoreSystem.BonusFor(0) - 200 - ScoreSystem.ScoreForCount(2);
        var start = ScoreSystem.CurrentScore;
        var ends = 0;
        UICtrlDispatcher.Instance.AddListener(UICtrlMsg.PassRewardOpen, () => ends++);
        played.Touch(6, 0);
        Assert.True(game.Host.AdvanceUntil(() => game.Screen<PropPushUI>() != null));
        game.LoseServer(seconds: 15);
        game.Advance(0.5);
        game.Click(game.Screen<PropPushUI>()!.Panel.Watch);
        game.Advance(1);
        Assert.Equal((0, 1, 0), (ends, Data.PropCount[PropSystem.Meteor], Data.CurPropTimes[PropSystem.Meteor]));
        Assert.Equal(ScoreSystem.ScoreForCount(2) + ScoreSystem.ScoreForCount(5), ScoreSystem.CurrentScore - start);
        Assert.True(new BotPlayer(game) { TakesOffers = false }.PlayUntil(() => game.Screen<GameOverUI>() != null));
        // The free meteor may have saved the level.
        Assert.Equal(Data.CurLevel, ends);
        Assert.Equal([1, 1, 1, 1], Data.PropCount);
    }
}
