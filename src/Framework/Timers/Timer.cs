namespace Quillmoor;

/// <summary>Calls back once, some times, without end or every frame.</summary>
public sealed class Timer : BaseTimer
{
    public const int InfiniteLoop = -1;
    private readonly List<TimerTask> tasks = [];
    private readonly List<TimerTask> due = [];

    public IReadOnlyList<TimerTask> Tasks => tasks;

    public TimerTask AddTimer(double interval, Action<TimerTask>? onCallBack, params object?[] args) =>
        AddRepeatTimer(1, interval, onCallBack, args);

    public TimerTask AddLoopTimer(double interval, Action<TimerTask>? onCallBack, params object?[] args) =>
        AddRepeatTimer(InfiniteLoop, interval, onCallBack, args);

    public TimerTask AddRepeatTimer(int repeatCount, double interval, Action<TimerTask>? onCallBack, params object?[] args)
    {
        var task = new TimerTask(this, repeatCount, interval, onCallBack, args);
        Put(task);
        return task;
    }

    public TimerTask AddFrameUpdateTimer(Action<TimerTask>? onCallBack, params object?[] args)
    {
        var task = new TimerTask(this, InfiniteLoop, 0, onCallBack, args) { IsFrameUpdate = true };
        Put(task);
        return task;
    }

    /// <summary>
    /// Puts a task in, also one that was here before: when its turns or its time are over, it gets one more. One that still waits goes on as it
    /// does. Without an interval it fires at once and is not kept.
    /// </summary>
    public void AddTimer(TimerTask? task)
    {
        if (task == null || tasks.Contains(task))
            return;
        if (task.RepeatCount == 0)
            task.RepeatCount = 1;
        if (IsDue(task.TriggerTime))
            task.TriggerTime = GetTriggerTime(task.Interval);
        Put(task);
    }

    private void Put(TimerTask task)
    {
        if (!task.IsFrameUpdate && task.Interval <= 0)
            task.Invoke();
        else
            tasks.Add(task);
    }

    public double GetTriggerTime(double interval) => Now + interval;

    public void RemoveTimer(TimerTask task) => tasks.Remove(task);

    public override void ClearAll()
    {
        tasks.Clear();
        due.Clear();
    }

    protected override void OnUpdate()
    {
        if (tasks.Count == 0)
            return;
        due.Clear();
        foreach (var task in tasks)
        {
            if (task.IsActive && (task.IsFrameUpdate || IsDue(task.TriggerTime)))
                due.Add(task);
        }
        for (var i = 0; i < due.Count; i++)
            Fire(due[i]);
    }

    private void Fire(TimerTask task)
    {
        // One that fired before it may have taken it out or paused it.
        if (!task.IsActive || !tasks.Contains(task))
            return;
        // Counted and armed first, so that the callback may stop its task or put it in again.
        if (task.RepeatCount != InfiniteLoop && task.RepeatCount-- == 1)
            RemoveTimer(task);
        else if (!task.IsFrameUpdate)
            task.TriggerTime = GetTriggerTime(task.Interval);
        Call(static item => item.Invoke(), task);
    }
}
