namespace Quillmoor;

public enum HeavyTimerMode
{
    Normal = 0,
    Repeat = 1,
}

/// <summary>Timers with names. They can be paused, resumed and asked for the time left, either by name or by prefix.</summary>
public sealed class HeavyTimer : BaseTimer
{
    private readonly OrderedDictionary<string, HeavyTimerEntry> added = [];
    private readonly OrderedDictionary<string, HeavyTimerEntry> active = [];
    private readonly HashSet<string> removed = [];

    /// <summary>Returns true if the timer was started. With a duration of 0 or less, the handler runs at once.</summary>
    public bool AddTimer(string key, double duration, Action? handler) => Add(key, duration, HeavyTimerMode.Normal, handler);

    public bool AddTimer(string key, double duration, Action<object?[]>? handler, params object?[] args) =>
        Add(key, duration, HeavyTimerMode.Normal, () => handler?.Invoke(args));

    public bool AddRepeatTimer(string key, double duration, Action? handler) => Add(key, duration, HeavyTimerMode.Repeat, handler);

    public bool AddRepeatTimer(string key, double duration, Action<object?[]>? handler, params object?[] args) =>
        Add(key, duration, HeavyTimerMode.Repeat, () => handler?.Invoke(args));

    public void BreakTimer(string key) => active.GetValueOrDefault(key)?.Break(Now);

    public void ResumeTimer(string key) => active.GetValueOrDefault(key)?.Resume(Now);

    public void BreakTimerWithPrefix(string prefix) => Each(prefix, BreakTimer);

    public void ResumeTimerWithPrefix(string prefix) => Each(prefix, ResumeTimer);

    public bool RemoveTimer(string key)
    {
        if (!active.ContainsKey(key))
            return false;
        removed.Add(key);
        return true;
    }

    public void ClearTimerWithPrefix(string prefix) => Each(prefix, key => RemoveTimer(key));

    public bool IsRunning(string key) => active.ContainsKey(key);

    public double GetTimerLeft(string key) => active.GetValueOrDefault(key)?.Left(Now) ?? 0;

    public double GetTimerLeftWithPrefix(string prefix) => Keys(prefix) is [var first, ..] ? GetTimerLeft(first) : 0;

    public override void ClearAll()
    {
        added.Clear();
        active.Clear();
        removed.Clear();
    }

    protected override void OnUpdate()
    {
        foreach (var key in removed)
            active.Remove(key);
        removed.Clear();
        foreach (var (key, entry) in added)
            active[key] = entry;
        added.Clear();
        for (var i = 0; i < active.Count; i++)
        {
            var (key, entry) = active.GetAt(i);
            if (entry.IsPaused || removed.Contains(key) || !IsDue(Now + entry.Left(Now)))
                continue;
            if (entry.Mode == HeavyTimerMode.Repeat)
                entry.Restart(Now);
            else
                removed.Add(key);
            if (entry.Handler != null)
                Call(static handler => handler(), entry.Handler);
        }
    }

    private bool Add(string key, double duration, HeavyTimerMode mode, Action? handler)
    {
        if (string.IsNullOrEmpty(key))
            return false;
        if (duration > 0)
        {
            added[key] = new HeavyTimerEntry(mode, duration, handler, Now);
            return true;
        }
        if (mode == HeavyTimerMode.Repeat)
            LogUtil.LogError("[HeavyTimer]Add Repeat Timer Error: Time is Not Greater Than Zero");
        else
            handler?.Invoke();
        return false;
    }

    private List<string> Keys(string prefix) => [.. active.Keys.Where(key => key.StartsWith(prefix, StringComparison.Ordinal))];

    private void Each(string prefix, Action<string> call) => Keys(prefix).ForEach(call);
}

internal sealed class HeavyTimerEntry(HeavyTimerMode mode, double duration, Action? handler, double startTime)
{
    private double pausedAt;
    private double pausedTotal;

    public HeavyTimerMode Mode { get; } = mode;

    public Action? Handler { get; } = handler;

    public bool IsPaused { get; private set; }

    /// <summary>Returns the seconds left. During a pause the value keeps falling. `Resume` adds the length of the pause.</summary>
    public double Left(double now) => Math.Max(0, pausedTotal + duration - (now - startTime));

    public void Restart(double now) => (startTime, pausedTotal) = (now, 0);

    public void Break(double now)
    {
        if (IsPaused)
            return;
        IsPaused = true;
        pausedAt = now;
    }

    public void Resume(double now)
    {
        if (!IsPaused)
            return;
        IsPaused = false;
        pausedTotal += now - pausedAt;
    }
}
