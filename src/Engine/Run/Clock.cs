namespace Quillmoor.Engine;

/// <summary>The three clocks of a game, the frame counter and the time of day.</summary>
public sealed class Clock(IGameHost host)
{
    /// <summary>Game time and motions go on by no more than this in one frame, so that whoever waits for a motion finds it done.</summary>
    public const double MaxFrameTime = 0.1;

    private double timeScale = 1;

    /// <summary>Game time in seconds; it slows down and stands still with the time scale.</summary>
    public double Time { get; private set; }

    /// <summary>Seconds that the loop has run, whatever the time scale.</summary>
    public double UnscaledTime { get; private set; }

    /// <summary>Seconds since the start, read at the call.</summary>
    public double RealTime => host.Seconds;

    /// <summary><see cref="RealTime"/> when the frame began.</summary>
    public double FrameStart { get; private set; }

    public double Delta { get; private set; }

    public double UnscaledDelta { get; private set; }

    public double SmoothDelta { get; private set; }

    public long Frame { get; private set; }

    /// <summary>Real seconds that the last frame took, its drawing included.</summary>
    public double FrameTime { get; private set; }

    public double FixedStep
    {
        get;
        set => field = Math.Max(value, 0.001);
    } = 0.02;

    public int TargetFrameRate { get; set; } = 60;

    public DateTimeOffset UtcNow => host.UtcNow;

    public TimeZoneInfo Zone => host.Zone;

    public double TimeScale
    {
        get => timeScale;
        set => timeScale = Math.Clamp(value, 0, 100);
    }

    /// <summary>How far motions go on in this frame. After a hold-up they continue where they were and do not jump.</summary>
    public double Motion(bool ignoresTimeScale) => Math.Min(UnscaledDelta, MaxFrameTime) * (ignoresTimeScale ? 1 : timeScale);

    internal void EndFrame() => FrameTime = RealTime - FrameStart;

    internal void Advance(double delta)
    {
        Frame++;
        FrameStart = RealTime;
        UnscaledDelta = Math.Max(0, delta);
        Delta = Math.Min(UnscaledDelta, MaxFrameTime) * timeScale;
        SmoothDelta = SmoothDelta == 0 ? Delta : SmoothDelta + (Delta - SmoothDelta) * 0.2;
        UnscaledTime += UnscaledDelta;
        Time += Delta;
    }
}
