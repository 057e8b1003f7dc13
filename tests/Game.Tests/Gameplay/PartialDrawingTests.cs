using Quillmoor.Engine;
using Quillmoor.Headless;
using SkiaSharp;
using Xunit;

namespace Quillmoor.Tests;

public sealed class PartialDrawingTests
{
    /// <summary>The player thinks so long that the largest group begins to glow.</summary>
    private const double Thinking = 4;
    private const int Moments = 100;

    [Fact]
    public void A_played_game_of_which_only_the_changes_are_drawn_looks_as_if_all_of_it_were()
    {
        using var game = new HeadlessGame(width: 360, height: 640).StartToBoard();
        using var changes = new Drawing(game.Host.Run);
        using var whole = new Drawing(game.Host.Run);
        var random = new Random(5);
        var (compared, few) = (0, 0);
        var step = game.Host.BeforeFrame!;
        game.Host.BeforeFrame = () =>
        {
            step();
            if (!game.Host.Run.NeedsDraw)
                return;
            using var picture = changes.Record();
            var drawn = changes.Draw(picture, changes.Cells.HasChanged);
            if (random.Next(5) > 0)
                return;
            var all = whole.Draw(picture, static _ => true);
            Assert.True(changes.Pixels.SequenceEqual(whole.Pixels), $"Picture {compared} at {game.Host.Seconds:0.00} s");
            compared++;
            few += drawn < all ? 1 : 0;
        };
        new BotPlayer(game) { Thinking = Thinking }.PlayUntil(() => compared >= Moments);
        Assert.InRange(few, Moments / 4, Moments);
    }

    private sealed class Drawing : IDisposable
    {
        private readonly GameRun run;
        private readonly SKBitmap bitmap;
        private readonly PixelTiles tiles;
        private readonly DrawingThreads threads = new(1);
        private readonly SKPictureRecorder recorder = new();

        public Drawing(GameRun run)
        {
            this.run = run;
            bitmap = new SKBitmap(new SKImageInfo(run.Host.ScreenSize.Width, run.Host.ScreenSize.Height));
            tiles = new PixelTiles(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes);
            Cells.Fit(bitmap.Info.Size);
        }

        public PictureCells Cells { get; } = new();

        public ReadOnlySpan<byte> Pixels => bitmap.GetPixelSpan();

        public SKPicture Record()
        {
            var canvas = recorder.BeginRecording(bitmap.Info.Rect, useRTree: true);
            canvas.Clear(SKColors.Black);
            run.Draw(canvas, Cells);
            return recorder.EndRecording();
        }

        public int Draw(SKPicture picture, Func<SKRectI, bool> hasChanged)
        {
            tiles.Draw(threads, hasChanged, canvas => canvas.DrawPicture(picture));
            Cells.End();
            return tiles.DrawnCount;
        }

        public void Dispose()
        {
            tiles.Dispose();
            bitmap.Dispose();
            threads.Dispose();
            recorder.Dispose();
        }
    }
}
