using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>There is nowhere to open a window.</summary>
public sealed class NoDisplayException(string message) : Exception(message);

/// <summary>A game in a window of the desktop.</summary>
public sealed unsafe partial class WindowHost : IGameHost, IDisposable
{
    /// <summary>Until the real frame of the window is known.</summary>
    private const int TitleBar = 40;

    private const int BackgroundFrameRate = 10;

    /// <summary>Looking for sound devices takes a moment, so the first picture comes before.</summary>
    private const int FrameOfSound = 2;

    /// <summary>How long Windows lets a program save after it was told to end.</summary>
    private static readonly TimeSpan TimeToSave = TimeSpan.FromSeconds(5);

    private readonly long start = Stopwatch.GetTimestamp();
    private readonly TextWriter console;
    private readonly SDL_Window* window;
    private readonly WindowCanvas canvas;
    private readonly WindowInput input;
    private readonly PosixSignalRegistration[] signals;
    private readonly SDL_Cursor*[] cursors = new SDL_Cursor*[3];
    private readonly ManualResetEventSlim ended = new();
    private readonly List<IDisposable> companions = [];
    private volatile bool isEnding;
    private double lastFrame;
    private bool isInFrame;
    private bool isMinimised;

    /// <summary>Opens the window; without a size it is as large as fits the monitor.</summary>
    public WindowHost(RunOptions options, string title, SKSizeI? size = null)
    {
        console = options.Console;
        signals =
        [
            PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitOnSignal),
            PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitOnSignal),
            PosixSignalRegistration.Create(PosixSignal.SIGHUP, QuitOnSignal),
        ];
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "0"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoDisplayException(SDL_GetError() ?? "");
        canvas = WindowCanvas.Open(title, size ?? LargestSize(), options.Values.GetValueOrDefault("canvas")) ?? throw new NoDisplayException(SDL_GetError() ?? "");
        window = canvas.Window;
        if (size == null)
            FitFrame();
        ReadSize();
        GameRun.OfForeignThreads = Run = new GameRun(this, options);
        input = new WindowInput(Run.Input) { Density = SDL_GetWindowPixelDensity(window) };
        if (OperatingSystem.IsWindows())
            WindowsSession.Watch(window, End);
        if (isEnding)
            Run.Quit();
    }

    public GameRun Run { get; }

    public double Seconds => Stopwatch.GetElapsedTime(start).TotalSeconds;

    public DateTimeOffset UtcNow => TimeProvider.System.GetUtcNow();

    public TimeZoneInfo Zone => TimeZoneInfo.Local;

    public SKSizeI ScreenSize { get; private set; }

    public float RefreshRate =>
        SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window)) is var mode && mode != null && mode->refresh_rate > 0 ? mode->refresh_rate : 60;

    public bool IsFullScreen
    {
        get => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set => SDL_SetWindowFullscreen(window, value);
    }

    public string GraphicsCard => canvas.Driver;

    public string GraphicsInterface => canvas.Interface;

    public string Language
    {
        get
        {
            using var locales = SDL_GetPreferredLocales();
            if (locales is not { Count: > 0 })
                return "en";
            var (language, country) = (Marshal.PtrToStringUTF8((nint)locales[0].language), Marshal.PtrToStringUTF8((nint)locales[0].country));
            return string.IsNullOrEmpty(country) ? language ?? "en" : $"{language}_{country}";
        }
    }

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    /// <summary>Tells the player what keeps the game from opening a window, and returns when that is read.</summary>
    public static void ShowMessage(string title, string text) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    /// <summary>Shows a PNG of the content in the window's title and in the list of programs.</summary>
    public void SetIcon(string path)
    {
        if (Run.Resources.Find(path, ".png") is not { } file || SKBitmap.DecodeBounds(file) is not { IsEmpty: false } size)
            return;
        using var picture = SKBitmap.Decode(file, new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var surface = SDL_CreateSurfaceFrom(size.Width, size.Height, SDL_PIXELFORMAT_RGBA32, picture.GetPixels(), picture.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }

    /// <summary>Fills the window with a picture of the content until the game has one of its own.</summary>
    public void ShowFirst(string path)
    {
        if (Run.Resources.Load<Texture>(path) is not { } picture)
            return;
        var (screen, middle) = (Run.Screen, new SKPoint(ScreenSize.Width / 2f, ScreenSize.Height / 2f));
        var scale = Math.Max(screen.Width / picture.Width, screen.Height / picture.Height) / 2;
        var drawing = canvas.Begin(ScreenSize, 1);
        drawing.Clear(SKColors.Black);
        drawing.Save();
        drawing.ClipRect(new SKRect(screen.Left, screen.Top, screen.Left + screen.Width, screen.Top + screen.Height));
        picture.Draw(drawing, new SKRect(
            middle.X - picture.Width * scale, middle.Y - picture.Height * scale, middle.X + picture.Width * scale, middle.Y + picture.Height * scale), SKColors.White);
        drawing.Restore();
        canvas.End();
        using var process = Process.GetCurrentProcess();
        Run.Log.Info($"[WindowHost]First picture after {(UtcNow - process.StartTime).TotalMilliseconds:0} ms, drawn by {canvas.Driver}");
    }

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

    /// <summary>Ends this after the game, and before the system hears that the program is done.</summary>
    public void EndWith(IDisposable companion) => companions.Add(companion);

    /// <summary>One turn of the game, and a new picture when something changed.</summary>
    public void RunFrame(double delta)
    {
        isInFrame = true;
        try
        {
            Run.Step(delta);
            if (Run.NeedsDraw && !isMinimised)
                Draw();
        }
        catch (Exception e)
        {
            // The next frame may well succeed, and a player loses more by an end than by a fault.
            Run.Log.Exception(e, nameof(WindowHost));
        }
        isInFrame = false;
    }

    public void SetTextInput(bool on, SKRect area)
    {
        if (!on)
        {
            SDL_StopTextInput(window);
            return;
        }
        var density = input.Density;
        var place = new SDL_Rect { x = (int)(area.Left / density), y = (int)(area.Top / density), w = (int)(area.Width / density), h = (int)(area.Height / density) };
        SDL_SetTextInputArea(window, &place, 0);
        SDL_StartTextInput(window);
    }

    public void SetCursor(CursorKind kind)
    {
        ref var cursor = ref cursors[(int)kind];
        if (cursor == null)
        {
            cursor = SDL_CreateSystemCursor(kind switch
            {
                CursorKind.Hand => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
                CursorKind.Text => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
                _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
            });
        }
        SDL_SetCursor(cursor);
    }

    public bool OpenAddress(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps) && SDL_OpenURL(uri.AbsoluteUri);

    public void WriteLog(LogEntry entry)
    {
        var time = entry.Time.ToLocalTime().ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture);
        var line = entry.Kind == LogKind.Log ? $"{time} {entry.Message}" : $"{time} {entry.Kind}: {entry.Message}";
        console.WriteLine(ColorTag().Replace(entry.Kind is LogKind.Error or LogKind.Exception ? $"{line}\n{entry.Stack}" : line, ""));
    }

    public void Dispose()
    {
        End();
        canvas.Dispose();
        SDL_Quit();
        ended.Set();
        foreach (var signal in signals)
            signal.Dispose();
    }

    [GeneratedRegex("</?color[^>]*>")]
    private static partial Regex ColorTag();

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

    private static SKSizeI LargestSize()
    {
        SDL_Rect free;
        return SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free) ? LargestSize(free.w, free.h - TitleBar) : new SKSizeI(Screen.DesignWidth, Screen.DesignHeight);
    }

    private static SKSizeI LargestSize(int width, int height)
    {
        height = Math.Min(height, width * Screen.DesignHeight / Screen.DesignWidth);
        return new SKSizeI(height * Screen.DesignWidth / Screen.DesignHeight, height);
    }

    /// <summary>Puts the window with its frame into what the desktop's own bars leave free.</summary>
    private void FitFrame()
    {
        SDL_Rect free;
        int top, left, bottom, right;
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &free) || !SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right) || top == 0)
            return;
        var (width, height) = (free.w - left - right, free.h - top - bottom);
        var size = LargestSize(width, height);
        SDL_SetWindowSize(window, size.Width, size.Height);
        SDL_SetWindowPosition(window, free.x + left + (width - size.Width) / 2, free.y + top + (height - size.Height) / 2);
        SDL_SyncWindow(window);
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

    private void ReadSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        ScreenSize = new SKSizeI(Math.Max(1, width), Math.Max(1, height));
    }

    private void Draw()
    {
        var picture = canvas.Begin(ScreenSize, Run.DrawScale);
        picture.Clear(SKColors.Black);
        Run.Draw(picture);
        canvas.End();
        Run.Clock.EndFrame();
    }

    private void QuitOnSignal(PosixSignalContext signal)
    {
        signal.Cancel = true;
        isEnding = true;
        Run?.Quit();
        // Windows ends the program when this returns.
        if (OperatingSystem.IsWindows())
            ended.Wait(TimeToSave);
    }

    private void End()
    {
        Run.Quit();
        Run.Dispose();
        companions.ForEach(static companion => companion.Dispose());
        companions.Clear();
    }
}
