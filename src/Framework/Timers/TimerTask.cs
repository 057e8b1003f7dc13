namespace Quillmoor;

/// <summary>One scheduled call of a <see cref="Timer"/>. Whoever keeps it can pause, fire and cancel it.</summary>
public sealed class TimerTask(Timer timer, int repeatCount, double interval, Action<TimerTask>? onCallBack, params object?[] args)
{
    private double left;

    public Timer Timer { get; } = timer;

    /// <summary>How often it still fires; <see cref="Timer.InfiniteLoop"/> is without end.</summary>
    public int RepeatCount { get; set; } = repeatCount;

    public double Interval { get; set; } = interval;

    public Action<TimerTask>? OnCallBack { get; set; } = onCallBack;

    public object?[] Args { get; set; } = args;

    public double TriggerTime { get; internal set; } = timer.GetTriggerTime(interval);

    public bool IsActive { get; private set; } = true;

    /// <summary>It fires every frame, whatever the time.</summary>
    public bool IsFrameUpdate { get; init; }

    public static bool IsValid(TimerTask? task) => task != null;

    /// <summary>A task that goes on waits its whole interval again, or only what was left of it.</summary>
    public void SetActive(bool active, bool keepsRest = false)
    {
        if (IsActive == active)
            return;
        IsActive = active;
        if (!active)
            left = TriggerTime - Timer.Now;
        else if (!IsFrameUpdate)
            TriggerTime = Timer.GetTriggerTime(keepsRest ? left : Interval);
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
