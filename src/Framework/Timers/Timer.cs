namespace Quillmoor;

/// <summary>Runs callbacks once, several times, forever or in each frame.</summary>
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
    /// Adds a task. A finished or removed task can be added again: it runs at least once more. If its due time has passed, it waits a whole
    /// interval. A task without an interval runs at once and is not kept.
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
        // An earlier callback may have removed or paused this task.
        if (!task.IsActive || !tasks.Contains(task))
            return;
        // Update the task before the callback, so that the callback can remove the task or add it again.
        if (task.RepeatCount != InfiniteLoop && task.RepeatCount-- == 1)
            RemoveTimer(task);
        else if (!task.IsFrameUpdate)
            task.TriggerTime = GetTriggerTime(task.Interval);
        Call(static item => item.Invoke(), task);
    }
}
