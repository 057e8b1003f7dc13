using System.Numerics;
using Quillmoor.Engine;
using SDL;
using Xunit;

namespace Quillmoor.Tests;

public sealed class WindowInputTests
{
    [Fact]
    public void Clicks_are_scaled_to_pixels_and_an_immediate_repetition_is_ignored()
    {
        using var host = TestGame.CreateRun();
        var heard = new List<(InputKind, Vector2)>();
        host.Run.Input.Filter = input =>
        {
            heard.Add((input.Kind, input.At));
            return true;
        };
        var window = new WindowInput(host.Run.Input) { Density = 2 };
        Click(at: 100);
        Click(at: 105);
        Click(at: 400);
        host.Advance(0.1);
        Assert.Equal([(InputKind.PointerDown, new(200, 60)), (InputKind.PointerUp, new(200, 60)), (InputKind.PointerDown, new(800, 60)), (InputKind.PointerUp, new(800, 60))], heard);

        void Click(ulong at)
        {
            foreach (var isDown in new[] { true, false })
            {
                var e = new SDL_Event { type = (uint)(isDown ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP) };
                (e.button.button, e.button.down, e.button.clicks, e.button.x, e.button.y, e.button.timestamp) = (1, isDown, 1, at, 30, at * 1_000_000);
                window.Handle(e);
            }
        }
    }
}
