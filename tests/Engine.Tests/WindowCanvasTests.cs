using System.Numerics;
using Quillmoor.Engine;
using SDL;
using SkiaSharp;
using Xunit;
using static SDL.SDL3;

namespace Quillmoor.Tests;

public sealed unsafe class WindowCanvasTests
{
    [Theory]
    [InlineData(90, 160, 1)]
    [InlineData(90, 160, 0.5f)]
    [InlineData(203, 101, 1)]
    [InlineData(640, 60, 0.9f)]
    public void Without_a_graphics_card_every_row_of_a_window_is_drawn(int width, int height, float detail)
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy"u8);
        var options = new RunOptions { HomeFolder = TemporaryFolder.Create(), Mute = true, Values = new Dictionary<string, string> { ["canvas"] = "memory" } };
        using var host = new WindowHost(options, "Test", new SKSizeI(width, height));
        var graph = new UIGraph { Size = new Vector2(360, 4000), Fill = SKColors.Red };
        host.Run.UI.AddChild(graph);
        host.Run.DrawScale = detail;
        foreach (var color in (uint[])[0xff0000, 0x00ff00])
        {
            graph.Fill = new SKColor(color | 0xff000000);
            host.RunFrame(0);
            using var windows = SDL_GetWindows()!;
            var shown = SDL_GetWindowSurface(windows[0]);
            Assert.Equal((width, height), (shown->w, shown->h));
            var (middle, game) = (width / 2, host.Run.Screen.Width);
            for (var y = 0; y < height; y++)
            {
                var row = (uint*)(shown->pixels + (y * shown->pitch));
                Assert.Equal((color, 0u), (row[middle - (game / 4) - 1] & 0xffffff, row[middle + (game / 4)] & 0xffffff));
            }
        }
    }
}
