using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>Thrown if there is no desktop for a window.</summary>
public sealed class NoDisplayException(string message) : Exception(message);

/// <summary>Runs a game in a window.</summary>
public sealed unsafe partial class WindowHost : IGameHost, IDisposable
{
    /// <summary>Time that Windows gives a program to save when it has to end.</summary>
    private static readonly TimeSpan TimeToSave = TimeSpan.FromSeconds(5);

    private readonly long start = Stopwatch.GetTimestamp();
    private string? backdrop;
    private readonly TextWriter console;
    private readonly bool writesAll;
    private readonly string title;
    private readonly string? renderer;
    private readonly GraphicsCrashGuard crashGuard;
    private readonly WindowInput input;
    private readonly PosixSignalRegistration[] signals;
    private readonly SDL_Cursor*[] cursors = new SDL_Cursor*[3];
    private readonly ManualResetEventSlim ended = new();
    private readonly List<IDisposable> companions = [];
    private WindowCanvas canvas;
    private SDL_Window* window;
    private string? icon;
    private volatile bool isEnding;

    /// <summary>Opens the window. If <paramref name="size"/> is null, the window is as large as the desktop allows.</summary>
    public WindowHost(RunOptions options, string title, SKSizeI? size = null)
    {
        console = options.Console;
        writesAll = options.Flag("log", options.Flag("dev", false));
        signals =
        [
            PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitOnSignal),
            PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitOnSignal),
            PosixSignalRegistration.Create(PosixSignal.SIGHUP, QuitOnSignal),
        ];
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        // The display may turn off until the window has the focus.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        // Some desktops turn off shadows and transparency while a game runs, unless this hint is 0.
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoDisplayException(SDL_GetError() ?? "");
        this.title = title;
        renderer = options.Values.GetValueOrDefault("canvas");
        crashGuard = new GraphicsCrashGuard(options.HomeFolder, UtcNow);
        canvas = WindowCanvas.Open(title, size ?? WindowFit.Largest(), renderer, crashGuard)
            ?? throw new NoDisplayException(SDL_GetError() ?? "");
        window = canvas.Window;
        if (size == null)
            WindowFit.Fit(window);
        ReadSize();
        GameRun.OfForeignThreads = Run = new GameRun(this, options);
        if (IsGraphicsCardBlocked)
            Run.Log.Warning("[WindowHost]The graphics driver has crashed the game, so the graphics card is not used for a day. --set canvas=opengl uses it.");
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

    public DisplayMode Display => Read(SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window)));

    public IEnumerable<DisplayMode> DisplayModes
    {
        get
        {
            using var modes = SDL_GetFullscreenDisplayModes(SDL_GetDisplayForWindow(window));
            var found = new DisplayMode[modes?.Count ?? 0];
            for (var i = 0; i < found.Length; i++)
            {
                var mode = modes![i];
                found[i] = Read(&mode);
            }
            return found.Length > 0 ? found : [Display];
        }
    }

    public bool IsFullScreen
    {
        get => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set => SDL_SetWindowFullscreen(window, value);
    }

    public string GraphicsCard => canvas.Driver;

    public string GraphicsInterface => canvas.Interface;

    public bool IsGraphicsCardBlocked => renderer == null && crashGuard.IsBlocked;

    public string Language
    {
        get
        {
            // On Linux this variable has priority, but SDL ignores it.
            if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("LC_ALL") is { Length: > 0 } forced)
                return forced.Split('.', '@')[0] is var name and not ("C" or "POSIX") ? name : "en";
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

    /// <summary>Shows an error message and waits until the player closes it.</summary>
    public static void ShowMessage(string title, string text) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    /// <summary>Sets the window icon to an image of the content.</summary>
    public void SetIcon(string path)
    {
        icon = path;
        if (Run.UI.Packages.Picture(path) is not { } drawing)
            return;
        const int Size = 256;
        using var picture = new SKBitmap(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using (var canvas = new SKCanvas(picture))
            drawing.DrawAtOnce(canvas, SKRect.Create(Size, Size));
        var surface = SDL_CreateSurfaceFrom(Size, Size, SDL_PIXELFORMAT_RGBA32, picture.GetPixels(), picture.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }

    /// <summary>Shows an image until the game draws its first frame. In a very wide window it also continues the backdrop.</summary>
    /// <param name="backdrop">The image next to the game in a wide window.</param>
    public void ShowFirst(string path, string backdrop)
    {
        this.backdrop = backdrop;
        LoadBackdrop();
        if (Run.UI.Packages.Picture(path) is not { } picture)
            return;
        Run.Sides.Horizon = picture;
        var screen = Run.Screen;
        var area = SKRect.Create(screen.Left, screen.Top, screen.Width, screen.Height);
        var drawing = canvas.Begin(ScreenSize, 1);
        drawing.Clear(SKColors.Black);
        drawing.Save();
        drawing.ClipRect(area);
        picture.DrawAtOnce(drawing, picture.Over(area));
        drawing.Restore();
        Run.Sides.Draw(drawing);
        canvas.End();
        using var process = Process.GetCurrentProcess();
        Run.Log.Info($"[WindowHost]First picture after {(UtcNow - process.StartTime).TotalMilliseconds:0} ms, drawn by {canvas.Driver}");
    }

    /// <summary>Replaces the window by a new one, because a window cannot change its renderer.</summary>
    public void RetryGraphicsCard()
    {
        int x, y, width, height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        var isFullScreen = IsFullScreen;
        crashGuard.Unblock();
        if (WindowCanvas.Open(title, new SKSizeI(width, height), renderer, crashGuard) is not { } opened)
            return;
        canvas.Dispose();
        canvas = opened;
        window = canvas.Window;
        SDL_SetWindowPosition(window, x, y);
        IsFullScreen = isFullScreen;
        if (icon != null)
            SetIcon(icon);
        if (OperatingSystem.IsWindows())
            WindowsSession.Watch(window, End);
        ReadSize();
        FollowDisplay();
        Run.Invalidate();
        Run.Log.Info($"[WindowHost]Now drawn by {canvas.Driver}");
    }

    /// <summary>Disposes an object after the game has ended and before the program exits.</summary>
    public void EndWith(IDisposable companion) => companions.Add(companion);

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
        Network.IsWebAddress(address) && SDL_OpenURL(new Uri(address).AbsoluteUri);

    /// <summary>Prints warnings and errors. With "--dev" or "--set log=true" it prints everything.</summary>
    public void WriteLog(LogEntry entry)
    {
        if (!entry.IsFault && !writesAll)
            return;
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

    /// <summary>Converts a display mode of SDL. Assumes 60 refreshes per second if none are reported, for example on virtual machines.</summary>
    private DisplayMode Read(SDL_DisplayMode* mode) => mode == null
        ? new DisplayMode(ScreenSize.Width, ScreenSize.Height, 60)
        : new DisplayMode((int)(mode->w * mode->pixel_density), (int)(mode->h * mode->pixel_density), mode->refresh_rate > 0 ? mode->refresh_rate : 60);

    private void ReadSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        ScreenSize = new SKSizeI(Math.Max(1, width), Math.Max(1, height));
        LoadBackdrop();
    }

    /// <summary>Loads the image next to the game only if the window is wide enough to show it.</summary>
    private void LoadBackdrop()
    {
        if (backdrop != null && Run.Screen.Left > 0)
            Run.Sides.Backdrop ??= Run.UI.Packages.Picture(backdrop);
    }

    private void Draw()
    {
        var picture = canvas.Begin(ScreenSize, Run.DrawScale);
        picture.Clear(SKColors.Black);
        Run.Draw(picture, canvas.DirtyRegions);
        canvas.End();
    }

    private void QuitOnSignal(PosixSignalContext signal)
    {
        signal.Cancel = true;
        isEnding = true;
        Run?.Quit();
        // Windows ends the program when this method returns.
        if (OperatingSystem.IsWindows())
            ended.Wait(TimeToSave);
    }

    private void End()
    {
        crashGuard.End();
        Run.Quit();
        Run.Dispose();
        companions.ForEach(static companion => companion.Dispose());
        companions.Clear();
    }
}
