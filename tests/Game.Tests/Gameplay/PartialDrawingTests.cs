using Quillmoor.Engine;
using Quillmoor.Headless;
using SkiaSharp;
using Xunit;

namespace Quillmoor.Tests;

/// <summary>A window without a graphics card draws only dirty regions. The result must equal a complete drawing.</summary>
public sealed class PartialDrawingTests
{
    /// <summary>Seconds between two moves. Long enough for the hint, which makes the largest group glow.</summary>
    private const double Thinking = 4;
    private const int Moments = 100;

    /// <summary>Maximum difference of a colour value. Curves at the edge of a dirty region look slightly different until their cached image is ready.</summary>
    private const int MaxDifference = 48;

    /// <summary>Maximum number of different bytes, about 250 pixels.</summary>
    private const int MaxDifferent = 1000;

    [Fact]
    public void Partial_drawing_looks_like_complete_drawing_during_a_game()
    {
        using var game = new HeadlessGame(width: 360, height: 640).StartToBoard();
        using var watch = new Watch(game);
        new BotPlayer(game) { Thinking = Thinking }.PlayUntil(() => watch.Compared >= Moments);
        Assert.InRange(watch.DrawnInPart, Moments / 4, Moments);
    }

    [Fact]
    public void Partial_drawing_looks_like_complete_drawing_while_screens_and_the_window_size_change()
    {
        using var game = new HeadlessGame(width: 360, height: 640);
        var (run, images) = (game.Host.Run, new SlowImages());
        (run.WaitsForImages, run.ImageScheduler) = (false, images);
        game.Host.BeforeFrame += images.CountFrame;
        game.StartToBoard();
        using var watch = new Watch(game);
        foreach (var button in game.Screen<MainUI>()!.Panel.Children.OfType<UIButton>().Where(run.UI.CanClick).ToList())
        {
            var before = UIMgr.Instance.OpenUIs.ToList();
            game.Click(button);
            game.Advance(1);
            foreach (var screen in UIMgr.Instance.OpenUIs.Except(before).Reverse().ToList())
                screen.RequestClose();
            game.Advance(0.1);
            game.Host.ScreenSize = new SKSizeI(game.Host.ScreenSize.Width + 40, game.Host.ScreenSize.Height - 20);
            run.Invalidate();
            game.Advance(0.5);
        }
        Assert.InRange(watch.DrawnInPart, watch.Compared / 10, watch.Compared);
    }

    /// <summary>Draws the dirty regions of each frame. Also draws some frames completely and compares the results.</summary>
    private sealed class Watch : IDisposable
    {
        private readonly HeadlessGame game;
        private readonly Random random = new(5);
        private Drawing changes, whole;

        public Watch(HeadlessGame game)
        {
            this.game = game;
            (changes, whole) = (new Drawing(game.Host.Run), new Drawing(game.Host.Run));
            game.Host.BeforeFrame += Draw;
        }

        public int Compared { get; private set; }

        public int DrawnInPart { get; private set; }

        public void Dispose()
        {
            changes.Dispose();
            whole.Dispose();
        }

        private static bool LookEqual(ReadOnlySpan<byte> some, ReadOnlySpan<byte> all)
        {
            if (some.SequenceEqual(all))
                return true;
            var different = 0;
            for (var i = 0; i < all.Length; i++)
            {
                if (Math.Abs(some[i] - all[i]) > MaxDifference)
                    return false;
                if (some[i] != all[i])
                    different++;
            }
            return different <= MaxDifferent;
        }

        private void Draw()
        {
            if (!game.Host.Run.NeedsDraw)
                return;
            if (changes.Size != game.Host.ScreenSize)
            {
                Dispose();
                (changes, whole) = (new Drawing(game.Host.Run), new Drawing(game.Host.Run));
            }
            using var picture = changes.Record();
            var drawn = changes.Draw(picture, changes.DirtyRegions.Changed);
            if (random.Next(5) > 0)
                return;
            var all = whole.Draw(picture, static place => place);
            Assert.True(LookEqual(changes.Pixels, whole.Pixels), $"Picture {Compared} at {game.Host.Seconds:0.00} s");
            Compared++;
            DrawnInPart += drawn < all ? 1 : 0;
        }
    }

    /// <summary>Renders one image in every second frame, so that the result does not depend on the speed of the computer.</summary>
    private sealed class SlowImages : TaskScheduler
    {
        private readonly Queue<Task> waiting = new();
        private int frames;

        public void CountFrame()
        {
            if (++frames % 2 == 0 && waiting.TryDequeue(out var next))
                TryExecuteTask(next);
        }

        protected override void QueueTask(Task task) => waiting.Enqueue(task);

        /// <summary>Renders an image that the game waits for.</summary>
        protected override bool TryExecuteTaskInline(Task task, bool taskWasPreviouslyQueued) => TryExecuteTask(task);

        protected override IEnumerable<Task> GetScheduledTasks() => waiting;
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
            DirtyRegions.Fit(bitmap.Info.Size);
        }

        public SKSizeI Size => bitmap.Info.Size;

        public DirtyRegions DirtyRegions { get; } = new();

        public ReadOnlySpan<byte> Pixels => bitmap.GetPixelSpan();

        public SKPicture Record()
        {
            var canvas = recorder.BeginRecording(bitmap.Info.Rect, useRTree: true);
            canvas.Clear(SKColors.Black);
            run.Draw(canvas, DirtyRegions);
            return recorder.EndRecording();
        }

        public int Draw(SKPicture picture, Func<SKRectI, SKRectI> changed)
        {
            tiles.Draw(threads, changed, canvas => canvas.DrawPicture(picture));
            DirtyRegions.End();
            return tiles.DrawnPixels;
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
