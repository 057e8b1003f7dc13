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
    /// <summary>How long Windows lets a program save after it was told to end.</summary>
    private static readonly TimeSpan TimeToSave = TimeSpan.FromSeconds(5);

    private readonly long start = Stopwatch.GetTimestamp();
    private string? land;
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

    /// <summary>Opens the window; without a size it is as large as fits the monitor.</summary>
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
        // Until the window is in front.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        // Otherwise desktops switch off shadows and see-through windows for as long as the game is open.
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
            // On Linux this goes before all else, and the window system does not know it.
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

    /// <summary>Tells the player what keeps the game from opening a window, and returns when that is read.</summary>
    public static void ShowMessage(string title, string text) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    /// <summary>Shows a picture of the content in the window's title and in the list of programs.</summary>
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

    /// <summary>Fills the window with a picture of the content until the game has one of its own. Beside the game another one stays.</summary>
    public void ShowFirst(string path, string beside)
    {
        land = beside;
        FindLand();
        if (Run.UI.Packages.Picture(path) is not { } picture)
            return;
        var screen = Run.Screen;
        var area = SKRect.Create(screen.Left, screen.Top, screen.Width, screen.Height);
        var drawing = canvas.Begin(ScreenSize, 1);
        drawing.Clear(SKColors.Black);
        drawing.Save();
        drawing.ClipRect(area);
        picture.DrawAtOnce(drawing, picture.Over(area));
        drawing.Restore();
        Run.DrawSides(drawing);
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

    /// <summary>Ends this after the game, and before the system hears that the program is done.</summary>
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

    /// <summary>Players see faults only, "--dev" and "--set log=true" show all.</summary>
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

    /// <summary>Virtual machines do not always tell how often their display refreshes.</summary>
    private DisplayMode Read(SDL_DisplayMode* mode) => mode == null
        ? new DisplayMode(ScreenSize.Width, ScreenSize.Height, 60)
        : new DisplayMode((int)(mode->w * mode->pixel_density), (int)(mode->h * mode->pixel_density), mode->refresh_rate > 0 ? mode->refresh_rate : 60);

    private void ReadSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        ScreenSize = new SKSizeI(Math.Max(1, width), Math.Max(1, height));
        FindLand();
    }

    /// <summary>Only a window that is wider than the game needs the picture beside it, and the memory for it.</summary>
    private void FindLand()
    {
        if (land != null && Run.Screen.Left > 0)
            Run.Backdrop ??= Run.UI.Packages.Picture(land);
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
        // Windows ends the program when this returns.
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
