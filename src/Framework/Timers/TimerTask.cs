namespace Quillmoor;

/// <summary>A callback in a <see cref="Timer"/>. It can be paused, run early and removed.</summary>
public sealed class TimerTask(Timer timer, int repeatCount, double interval, Action<TimerTask>? onCallBack, params object?[] args)
{
    private double left;

    public Timer Timer { get; } = timer;

    /// <summary>The number of calls left, or <see cref="Timer.InfiniteLoop"/>.</summary>
    public int RepeatCount { get; set; } = repeatCount;

    public double Interval { get; set; } = interval;

    public Action<TimerTask>? OnCallBack { get; set; } = onCallBack;

    public object?[] Args { get; set; } = args;

    public double TriggerTime { get; internal set; } = timer.GetTriggerTime(interval);

    public bool IsActive { get; private set; } = true;

    /// <summary>Runs in each frame. The interval is ignored.</summary>
    public bool IsFrameUpdate { get; init; }

    public static bool IsValid(TimerTask? task) => task != null;

    /// <summary>Pauses or resumes the task. A resumed task waits a whole interval, or only the rest of it if `keepsTimeLeft` is true.</summary>
    public void SetActive(bool active, bool keepsTimeLeft = false)
    {
        if (IsActive == active)
            return;
        IsActive = active;
        if (!active)
            left = TriggerTime - Timer.Now;
        else if (!IsFrameUpdate)
            TriggerTime = Timer.GetTriggerTime(keepsTimeLeft ? left : Interval);
    }

    public void Invoke() => OnCallBack?.Invoke(this);

    public void Stop(bool invoke = false)
    {
        if (invoke)
            Invoke();
        Remove();
    }

    public void Remove() => Timer.RemoveTimer(this);
}
