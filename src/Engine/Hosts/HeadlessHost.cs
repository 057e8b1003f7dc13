namespace Quillmoor.Engine;

/// <summary>Runs a game without a window. The caller moves its clock.</summary>
public sealed class HeadlessHost : IGameHost, IDisposable
{
    private const double Frame = 1 / 60.0;

    public HeadlessHost(RunOptions options, int width = 720, int height = 1280, DateTimeOffset? start = null)
    {
        ScreenSize = new SKSizeI(width, height);
        Start = start ?? new DateTimeOffset(2026, 6, 1, 12, 0, 0, TimeSpan.Zero);
        Run = new GameRun(this, options) { WaitsForImages = true };
    }

    public GameRun Run { get; }

    /// <summary>Date and time at the start. Changing it later changes the system clock of the game.</summary>
    public DateTimeOffset Start { get; set; }

    public double Seconds { get; private set; }

    public DateTimeOffset UtcNow => Start.AddSeconds(Seconds);

    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;

    public SKSizeI ScreenSize { get; set; }

    public DisplayMode Display => new(ScreenSize.Width, ScreenSize.Height, 60);

    public IEnumerable<DisplayMode> DisplayModes => [Display];

    public bool IsFullScreen { get; set; }

    public string GraphicsCard => "";

    public string GraphicsInterface => "";

    public bool IsGraphicsCardBlocked { get; set; }

    public void RetryGraphicsCard() => IsGraphicsCardBlocked = false;

    public string Language { get; set; } = "en";

    public string Clipboard { get; set; } = "";

    /// <summary>Web pages that the game has opened.</summary>
    public List<string> OpenedAddresses { get; } = [];

    public bool CanVibrate { get; set; }

    /// <summary>All vibrations so far.</summary>
    public List<HapticType?> Vibrations { get; } = [];

    public List<LogEntry> Lines { get; } = [];

    /// <summary>Called before each frame, for a server in the same process.</summary>
    public Action? BeforeFrame { get; set; }

    /// <summary>Runs the game for some seconds, frame by frame.</summary>
    public void Advance(double seconds)
    {
        for (var left = seconds; left > 1e-6 && !Run.IsQuitting; left -= Frame)
        {
            var delta = Math.Min(left, Frame);
            Seconds += delta;
            BeforeFrame?.Invoke();
            Run.Step(delta);
        }
    }

    /// <summary>Runs the game until a condition is met. Returns false if this takes longer than <paramref name="limit"/> seconds.</summary>
    public bool AdvanceUntil(Func<bool> test, double limit = 30)
    {
        for (var end = Seconds + limit; Seconds < end && !test();)
            Advance(Frame);
        return test();
    }

    /// <summary>Clicks a point, in design pixels from the top left. For the second click of a double click, <paramref name="clicks"/> is 2.</summary>
    public void Click(float x, float y, int clicks = 1)
    {
        var screen = Run.Screen;
        var at = new Vector2(screen.Left + x * screen.Scale, screen.Top + y * screen.Scale);
        Run.Input.Add(new InputEvent(InputKind.PointerMove, at));
        Run.Input.Add(new InputEvent(InputKind.PointerDown, at, Clicks: clicks));
        Advance(Frame * 2);
        Run.Input.Add(new InputEvent(InputKind.PointerUp, at, Clicks: clicks));
        Advance(Frame);
    }

    public void Press(Key key)
    {
        Run.Input.Add(new InputEvent(InputKind.KeyDown, Key: key));
        Advance(Frame);
        Run.Input.Add(new InputEvent(InputKind.KeyUp, Key: key));
        Advance(Frame);
    }

    /// <summary>Returns the frame that a player would see.</summary>
    public SKImage Picture() => Run.Picture();

    public void SetTextInput(bool on, SKRect area) { }

    public void SetCursor(CursorKind kind) { }

    public bool OpenAddress(string address)
    {
        OpenedAddresses.Add(address);
        return true;
    }

    public void Vibrate(HapticType? kind) => Vibrations.Add(kind);

    public void WriteLog(LogEntry entry)
    {
        lock (Lines)
            Lines.Add(entry);
    }

    public void Dispose() => Run.Dispose();
}
