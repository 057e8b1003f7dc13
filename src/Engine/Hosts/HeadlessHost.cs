namespace Quillmoor.Engine;

/// <summary>A game without a window. Its clock moves only when the caller moves it.</summary>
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

    /// <summary>The time of day at the start. A later change sets the system clock.</summary>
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

    /// <summary>Web pages that the game asked to open.</summary>
    public List<string> OpenedAddresses { get; } = [];

    public bool CanVibrate { get; set; }

    /// <summary>What the device was let feel, kind by kind.</summary>
    public List<HapticType?> Vibrations { get; } = [];

    /// <summary>All log lines so far.</summary>
    public List<LogEntry> Lines { get; } = [];

    /// <summary>Called before each frame, for a server that lives in the same process.</summary>
    public Action? BeforeFrame { get; set; }

    /// <summary>Lets the game run for some seconds, frame by frame.</summary>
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

    /// <summary>Runs until the test is true; false when it does not come true in time.</summary>
    public bool AdvanceUntil(Func<bool> test, double limit = 30)
    {
        for (var end = Seconds + limit; Seconds < end && !test();)
            Advance(Frame);
        return test();
    }

    /// <summary>Presses and releases at a point of the design, counted from the top left. The second click of a double click counts as 2.</summary>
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

    /// <summary>What a player would see now.</summary>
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
