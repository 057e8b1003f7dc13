namespace Quillmoor.Engine;

/// <summary>The game time, the unscaled time, the real time, the frame counter and the current date.</summary>
public sealed class Clock(IGameHost host)
{
    /// <summary>Maximum progress of game time and animations in one frame, so that a timer never overtakes the animation that it waits for.</summary>
    public const double MaxFrameTime = 0.1;

    private double timeScale = 1;

    /// <summary>Game time in seconds. It depends on the time scale.</summary>
    public double Time { get; private set; }

    /// <summary>Seconds that the loop has run, independent of the time scale.</summary>
    public double UnscaledTime { get; private set; }

    /// <summary>Seconds since the start at the moment of the call.</summary>
    public double RealTime => host.Seconds;

    /// <summary><see cref="RealTime"/> at the start of the frame.</summary>
    public double FrameStart { get; private set; }

    public double Delta { get; private set; }

    public double UnscaledDelta { get; private set; }

    public double SmoothDelta { get; private set; }

    public long Frame { get; private set; }

    /// <summary>Duration of the last frame in real seconds, including rendering.</summary>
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

    /// <summary>Returns the progress of animations in this frame. After a long frame they continue instead of jumping.</summary>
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
