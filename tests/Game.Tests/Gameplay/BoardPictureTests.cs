using System.Numerics;
using Quillmoor.Engine;
using Quillmoor.Headless;
using SkiaSharp;
using Xunit;

namespace Quillmoor.Tests;

/// <summary>Pictures and sounds of the board.</summary>
public sealed class BoardPictureTests
{
    private const int Scale = 2;
    private const int CellPixels = 70 * Scale;
    private const double Alike = 3;
    private const double Different = 15;

    [Fact]
    public void Kinds_of_blocks_look_different_and_a_removal_can_be_seen_and_heard()
    {
        using var played = new PlayedGame(new HeadlessGame(width: 720 * Scale, height: 1280 * Scale), "5.3", "15413", "22455");
        var world = PlayedGame.World;
        world.LevelEntity.GetBlock((0, 0)).SetBlockType(BlockType.Gold);
        world.LevelEntity.HideHint();
        played.Game.Advance(0.1);
        var cells = LevelEntity.Cells.Where(static cell => cell is { X: < 5, Y: < 3 }).ToArray();
        var before = Look(played, cells);
        foreach (var a in cells)
        {
            foreach (var b in cells)
            {
                var difference = Compare(before[a], before[b]);
                Assert.True(Kind(a) == Kind(b) ? difference < Alike : difference > Different, $"{a} {Kind(a)} and {b} {Kind(b)}: {difference:0.0}");
            }
        }

        world.LevelEntity.StartHintTimer();
        played.Game.Advance(3.1);
        var pointedOut = Look(played, cells);
        var group = world.LevelEntity.GetLargestGroup();
        Assert.All(cells, cell => Assert.Equal(group.Contains(cell), Compare(before[cell], pointedOut[cell]) > Alike));

        played.Touch(2, 0);
        Assert.Contains(PlayedGame.Sounds, static name => name.StartsWith(GameAudioConst.Eliminate, StringComparison.Ordinal));
        played.Game.Advance(3);
        var bar = played.Game.Screen<TopBarUI>()!.Panel;
        Assert.Equal(
            $"{ScoreSystem.ScoreForCount(2)} of {ScoreSystem.TargetScore():N0} in level {QMLocalDataCtrl.Instance.CurLevel}",
            $"{bar.Score.Text} of {bar.Target.Text} in level {bar.Level.Text}");

        (int, BlockType) Kind((int X, int Y) cell) => world.LevelEntity.GetBlock(cell) is { Color: not 0 } block ? (block.Color, block.BlockType) : (0, BlockType.Normal);
    }

    private static Dictionary<(int X, int Y), SKColor[]> Look(PlayedGame played, IEnumerable<(int X, int Y)> cells)
    {
        using var picture = SKBitmap.FromImage(played.Game.Host.Picture());
        return cells.ToDictionary(static cell => cell, cell =>
        {
            var corner = CameraMgr.Instance.WorldToUIRoot(LevelEntity.GetCellPosition(cell)) * Scale - new Vector2(CellPixels / 2);
            return Enumerable.Range(0, CellPixels * CellPixels)
                .Select(i => picture.GetPixel((int)corner.X + i % CellPixels, (int)corner.Y + i / CellPixels)).ToArray();
        });
    }

    /// <summary>Returns the difference of two images, from 0 to 255.</summary>
    private static double Compare(SKColor[] a, SKColor[] b) =>
        a.Zip(b, static (one, other) => (Math.Abs(one.Red - other.Red) + Math.Abs(one.Green - other.Green) + Math.Abs(one.Blue - other.Blue)) / 3.0).Average();
}
