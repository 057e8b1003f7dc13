using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>The loop: events, then a frame.</summary>
public sealed unsafe partial class WindowHost
{
    private const int BackgroundFrameRate = 10;

    /// <summary>Looking for sound devices takes a moment, so the first picture comes before.</summary>
    private const int FrameOfSound = 2;

    private double lastFrame;
    private bool isInFrame;
    private bool isMinimised;

    /// <summary>Runs the game until it quits.</summary>
    public void Loop()
    {
        Run.UI.Packages.ReadAhead();
        using var held = new HeldWindow(RunHeldFrame);
        lastFrame = Seconds;
        while (!Run.IsQuitting)
        {
            WaitUntil(NextFrame);
            RunNextFrame();
            if (Run.Clock.Frame == FrameOfSound)
                Run.Audio.Open();
        }
    }

    /// <summary>One turn of the game, and a new picture when something changed.</summary>
    public void RunFrame(double delta)
    {
        isInFrame = true;
        try
        {
            Run.Step(delta);
            if (Run.NeedsDraw && !isMinimised)
                Draw();
            Run.Clock.EndFrame();
        }
        catch (Exception e)
        {
            // The next frame may well succeed, and a player loses more by an end than by a fault.
            Run.Log.Exception(e, nameof(WindowHost));
        }
        isInFrame = false;
    }

    private double NextFrame => lastFrame + 1.0 / (isMinimised ? BackgroundFrameRate : Math.Clamp(Run.Clock.TargetFrameRate, 1, 1000));

    private void RunNextFrame()
    {
        var delta = Seconds - lastFrame;
        lastFrame += delta;
        RunFrame(delta);
    }

    private void RunHeldFrame()
    {
        if (isInFrame || !Run.MainThread.IsHere || Run.IsQuitting || Seconds < NextFrame)
            return;
        ReadSize();
        Run.Invalidate();
        RunNextFrame();
    }

    /// <summary>Takes the window's events until the next frame is due; the thread sleeps in between.</summary>
    private void WaitUntil(double due)
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
            Take(e);
        for (var left = due - Seconds; left > 0 && !Run.IsQuitting; left = due - Seconds)
        {
            if (left < 0.001)
                SDL_DelayPrecise((ulong)(left * 1e9));
            else if (SDL_WaitEventTimeout(&e, (int)(left * 1000)))
                Take(e);
        }
        input.FlushMove();
    }

    private void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                Run.Quit();
                break;
            case SDL_EventType.SDL_EVENT_LOW_MEMORY:
                Run.SendMemoryLow();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                Run.Invalidate();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                input.Density = SDL_GetWindowPixelDensity(window);
                ReadSize();
                Run.Invalidate();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED or SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Run.Scene.SendFocus(e.Type == SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                Minimise(e.Type == SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
                break;
            default:
                input.Take(e);
                break;
        }
    }

    private void Minimise(bool minimised)
    {
        if (isMinimised == minimised)
            return;
        isMinimised = minimised;
        Run.Audio.IsPaused = minimised;
        Run.Scene.SendPause(minimised);
        Run.Invalidate();
    }
}
