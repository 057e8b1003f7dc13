using System.Numerics;
using Quillmoor.Engine;
using SDL;
using SkiaSharp;
using Xunit;
using static SDL.SDL3;

namespace Quillmoor.Tests;

/// <summary>Runs real windows on a video driver without a display. They are in one class because SDL allows one at a time.</summary>
public sealed unsafe class WindowHostTests
{
    private readonly string home = TemporaryFolder.Create();

    [Theory]
    [InlineData(90, 160, 1)]
    [InlineData(90, 160, 0.5f)]
    [InlineData(203, 101, 1)]
    [InlineData(640, 60, 0.9f)]
    public void Without_a_graphics_card_every_row_of_a_window_is_drawn(int width, int height, float detail)
    {
        using var host = Open(new SKSizeI(width, height), "memory");
        host.Run.DrawScale = detail;
        var graph = AddGraph(host);
        AssertDrawn(host, graph, 0xff0000);
        AssertDrawn(host, graph, 0x00ff00);
    }

    [Fact]
    public void Retrying_the_graphics_card_opens_a_new_window()
    {
        File.WriteAllText(Path.Combine(home, "card.trial"), "xx");
        using var host = Open(new SKSizeI(90, 160));
        var graph = AddGraph(host);
        AssertDrawn(host, graph, 0xff0000);
        Assert.True(host.IsGraphicsCardBlocked);
        host.RetryGraphicsCard();
        Assert.False(host.IsGraphicsCardBlocked);
        AssertDrawn(host, graph, 0x00ff00);
    }

    /// <summary>The file counts the crashes. It remains if the driver is loaded without protection.</summary>
    [Fact]
    public void A_graphics_driver_that_does_not_crash_ends_the_count_of_crashes()
    {
        var file = Path.Combine(home, "card.trial");
        File.WriteAllText(file, "x");
        using var host = Open(new SKSizeI(90, 160), "opengl");
        Assert.False(File.Exists(file));
    }

    [Fact]
    public void A_request_to_close_the_window_ends_the_game()
    {
        using var host = Open(new SKSizeI(90, 160));
        var isLate = false;
        host.Run.Tweens.Wait(20).Then(() =>
        {
            isLate = true;
            host.Run.Quit();
        });
        var request = new SDL_Event { window = new SDL_WindowEvent { type = SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED } };
        SDL_PushEvent(&request);
        host.Loop();
        Assert.False(isLate);
    }

    [Fact]
    public void Enter_alone_keeps_the_size_of_the_window_and_a_hidden_game_is_silent()
    {
        using var host = Open(new SKSizeI(90, 160));
        var enter = new SDL_Event { key = new SDL_KeyboardEvent { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_RETURN } };
        SDL_PushEvent(&enter);
        using var windows = SDL_GetWindows()!;
        SDL_HideWindow(windows[0]);
        host.Run.Tweens.Wait(0.1).Then(host.Run.Quit);
        host.Loop();
        Assert.Equal((false, true), (host.IsFullScreen, host.Run.Audio.IsPaused));
    }

    private WindowHost Open(SKSizeI size, string? canvas = null)
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy"u8);
        var values = new Dictionary<string, string>();
        if (canvas != null)
            values["canvas"] = canvas;
        return new WindowHost(new RunOptions { HomeFolder = home, Mute = true, Values = values }, "Test", size);
    }

    private static UIGraph AddGraph(WindowHost host)
    {
        var graph = new UIGraph { Size = new Vector2(360, 4000) };
        host.Run.UI.AddChild(graph);
        return graph;
    }

    private static void AssertDrawn(WindowHost host, UIGraph graph, uint color)
    {
        graph.Fill = new SKColor(color | 0xff000000);
        host.RunFrame(0);
        using var windows = SDL_GetWindows()!;
        var shown = SDL_GetWindowSurface(windows[0]);
        Assert.Equal((host.ScreenSize.Width, host.ScreenSize.Height), (shown->w, shown->h));
        var (middle, game) = (shown->w / 2, host.Run.Screen.Width);
        for (var y = 0; y < shown->h; y++)
        {
            var row = (uint*)(shown->pixels + (y * shown->pitch));
            Assert.Equal((color, 0u), (row[middle - (game / 4) - 1] & 0xffffff, row[middle + (game / 4)] & 0xffffff));
        }
    }
}
