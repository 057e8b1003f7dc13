namespace Quillmoor;

/// <summary>The clock that a timer uses.</summary>
public enum TimeType
{
    Null = -1,

    /// <summary>Game time. Follows the time scale.</summary>
    Time = 0,
    UnscaledTime = 1,

    /// <summary>Real time. Unlike the other clocks, it also advances during a frame.</summary>
    RealtimeSinceStartup = 2,
}

public abstract class BaseTimer : Component
{
    // Allows for the rounding errors of added frame times.
    private const double Tolerance = 1e-6;

    public string TimerName { get; private set; } = "";

    public TimeType TimeType { get; private set; } = TimeType.Null;

    public double Now => TimeType switch
    {
        TimeType.Time => Run.Clock.Time,
        TimeType.UnscaledTime => Run.Clock.UnscaledTime,
        TimeType.RealtimeSinceStartup => Run.Clock.RealTime,
        _ => 0,
    };

    public void SetTimer(string name, TimeType timeType)
    {
        TimerName = name + "_" + timeType;
        TimeType = timeType;
    }

    public abstract void ClearAll();

    protected bool IsDue(double time) => time <= Now + Tolerance;

    protected override void OnDestroy() => ClearAll();

    /// <summary>Runs a callback and logs its exception, so that the other callbacks still run.</summary>
    protected void Call<T>(Action<T> call, T value)
    {
        try
        {
            call(value);
        }
        catch (Exception e)
        {
            Run.Log.Exception(e, TimerName);
        }
    }
}
