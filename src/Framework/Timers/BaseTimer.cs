namespace Quillmoor;

/// <summary>The clock of a timer.</summary>
public enum TimeType
{
    Null = -1,

    /// <summary>Game time: slows down and stands still with the time scale.</summary>
    Time = 0,
    UnscaledTime = 1,

    /// <summary>Read at the moment of the call, not once a frame.</summary>
    RealtimeSinceStartup = 2,
}

/// <summary>A component that calls back when its clock says so.</summary>
public abstract class BaseTimer : Component
{
    // Frames add up to a due time with a rounding error.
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

    /// <summary>One callback that fails keeps none of the others from being called.</summary>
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
