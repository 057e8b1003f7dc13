using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>The loop of a game in a window.</summary>
public sealed unsafe partial class WindowHost
{
    private const int BackgroundFrameRate = 10;

    /// <summary>The frame before which the audio device is opened. Opening takes a moment, so the first frame is drawn earlier.</summary>
    private const int FrameOfSound = 2;

    /// <summary>Above this refresh rate, each frame is shown for several refreshes, so that there are always about 60 frames per second.</summary>
    private const float MaxFrameRate = 75.5f;

    /// <summary>With vsync, the next frame starts after this fraction of the frame time. The driver waits for the rest.</summary>
    private const double VsyncWaitStart = 0.95;

    private const double MinSleep = 5;

    private double lastFrame, nextFrame, pictureSeconds = 1 / 60.0;
    private DateTimeOffset lastTime;
    private bool isInFrame, isAway, isTimedByDisplay, isDisplayNew, hasDrawn;

    public void Loop()
    {
        Run.UI.Packages.ReadAhead();
        using var held = new WindowDragLoop(RunHeldFrame);
        (lastFrame, lastTime) = (Seconds, UtcNow);
        FollowDisplay();
        while (!Run.IsQuitting)
        {
            WaitUntil(nextFrame);
            RunNextFrame();
            if (Run.Clock.Frame == FrameOfSound)
                Run.Audio.Open();
        }
    }

    /// <summary>Processes a frame. Draws it if something visible has changed.</summary>
    public void RunFrame(double delta)
    {
        isInFrame = true;
        hasDrawn = false;
        try
        {
            Run.Step(delta);
            if (Run.NeedsDraw && !isAway)
            {
                hasDrawn = true;
                Draw();
            }
            Run.Clock.EndFrame();
        }
        catch (Exception e)
        {
            // The next frame may succeed, and closing the game would be worse for the player.
            Run.Log.Exception(e, nameof(WindowHost));
            Run.Invalidate();
        }
        isInFrame = false;
    }

    private void RunNextFrame()
    {
        var delta = Seconds - lastFrame;
        lastFrame += delta;
        DetectSystemSleep(delta);
        RunFrame(delta);
        var rate = isAway ? BackgroundFrameRate : Math.Clamp(Run.Clock.TargetFrameRate, 1, 1000);
        var period = rate < 60 ? 1.0 / rate : pictureSeconds;
        // Without vsync, a late frame must not delay the frames after it.
        nextFrame = isTimedByDisplay && hasDrawn && rate >= 60 ? lastFrame + period * VsyncWaitStart : Math.Max(nextFrame + period, Seconds - period);
    }

    /// <summary>
    /// Redraws everything after the computer was asleep, because some drivers lose their images. The computer was asleep if more time has passed on
    /// the system clock than in the game's loop.
    /// </summary>
    private void DetectSystemSleep(double delta)
    {
        var now = UtcNow;
        var slept = (now - lastTime).TotalSeconds - delta > MinSleep;
        lastTime = now;
        if (!slept)
            return;
        Run.UI.ClearImageCache();
        canvas.ClearCache();
        Run.Invalidate();
    }

    /// <summary>Turns on vsync for the window's current display.</summary>
    private void FollowDisplay()
    {
        var rate = Display.RefreshRate;
        var refreshes = Math.Max(1, (int)MathF.Ceiling(rate / MaxFrameRate));
        pictureSeconds = refreshes / rate;
        isTimedByDisplay = canvas.WaitFor(refreshes);
    }

    private void RunHeldFrame()
    {
        if (isInFrame || !Run.MainThread.IsHere || Run.IsQuitting || Seconds < nextFrame)
            return;
        ReadSize();
        Run.Invalidate();
        RunNextFrame();
    }

    /// <summary>Handles events until the next frame is due. The thread sleeps in between.</summary>
    private void WaitUntil(double due)
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
            Handle(e);
        for (var left = due - Seconds; left > 0 && !Run.IsQuitting; left = due - Seconds)
        {
            if (left < 0.001)
                SDL_DelayPrecise((ulong)(left * 1e9));
            else if (SDL_WaitEventTimeout(&e, (int)(left * 1000)))
                Handle(e);
        }
        input.FlushMove();
    }

    private void Handle(in SDL_Event e)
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
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED or SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED
                or SDL_EventType.SDL_EVENT_DISPLAY_REMOVED or SDL_EventType.SDL_EVENT_DISPLAY_USABLE_BOUNDS_CHANGED:
                FollowDisplay();
                isDisplayNew = true;
                KeepOnScreen();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED or SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                TakeFocus(e.Type == SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
                break;
            // macOS hides a program with all its windows.
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_RESTORED
                or SDL_EventType.SDL_EVENT_WINDOW_HIDDEN or SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                GoAway((SDL_GetWindowFlags(window) & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN)) != 0);
                KeepOnScreen();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                KeepOnScreen();
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED when !e.adevice.recording && Run.Clock.Frame >= FrameOfSound:
                Run.Audio.Open();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when IsFullScreenKey(e.key):
                if (!e.key.repeat)
                    IsFullScreen = !IsFullScreen;
                break;
            default:
                input.Handle(e);
                break;
        }
    }

    private static bool IsFullScreenKey(in SDL_KeyboardEvent e) =>
        e.key == SDL_Keycode.SDLK_F11 || (e.key == SDL_Keycode.SDLK_RETURN && (e.mod & SDL_Keymod.SDL_KMOD_ALT) != 0);

    /// <summary>Fits the window to a changed display, once it is neither minimised nor in full screen.</summary>
    private void KeepOnScreen()
    {
        if (isDisplayNew)
            isDisplayNew = !WindowFit.KeepOnScreen(window);
    }

    /// <summary>Keeps the display on while the window has the focus. It may turn off while the player uses another program.</summary>
    private void TakeFocus(bool hasFocus)
    {
        if (hasFocus)
            SDL_DisableScreenSaver();
        else
            SDL_EnableScreenSaver();
        Run.Scene.SendFocus(hasFocus);
    }

    private void GoAway(bool goes)
    {
        if (isAway == goes)
            return;
        isAway = goes;
        Run.Audio.IsPaused = goes;
        Run.Scene.SendPause(goes);
        Run.Invalidate();
    }
}
