namespace Quillmoor;

/// <summary>A step of a <see cref="TaskSequence"/>. The next step starts when this one calls `Finish`.</summary>
public sealed class TaskStep(Action<TaskStep> run)
{
    internal Action? Next { get; set; }

    public void Finish() => Next?.Invoke();

    public void FinishAfter(double delay) => TimerUtil.GetSimpleTimer().AddTimer(delay, Finish);

    internal void Run() => run(this);
}

/// <summary>Runs steps one after another. Each step decides when it is finished.</summary>
public sealed class TaskSequence(Action? onFinish = null) : IDisposable
{
    private readonly List<TaskStep> steps = [];
    private Action? onFinish = onFinish;
    private bool isDisposed;

    public bool IsRunning { get; private set; }

    public TaskSequence Add(Action<TaskStep> step)
    {
        steps.Add(new TaskStep(step));
        return this;
    }

    public TaskSequence Add(bool condition, Action<TaskStep> step) => condition ? Add(step) : this;

    public TaskSequence Add(bool condition, Action<TaskStep> first, Action<TaskStep> second) => Add(condition ? first : second);

    /// <summary>Adds a step that starts after a delay, unless the sequence has been cleared by then.</summary>
    public TaskSequence Add(double delay, Action<TaskStep> step) => Add(item => TimerUtil.GetSimpleTimer().AddTimer(delay, () =>
    {
        if (item.Next != null)
            step(item);
    }));

    public TaskSequence AddDelay(double delay) => Add(step => step.FinishAfter(delay));

    public TaskSequence? Run()
    {
        if (isDisposed)
            return null;
        for (var i = 0; i < steps.Count; i++)
            steps[i].Next = i + 1 < steps.Count ? steps[i + 1].Run : End;
        IsRunning = steps.Count > 0;
        if (IsRunning)
            steps[0].Run();
        return this;
    }

    public void Run(double delay) => TimerUtil.GetSimpleTimer().AddTimer(delay, () => Run());

    public void Clear()
    {
        IsRunning = false;
        onFinish = null;
        foreach (var step in steps)
            step.Next = null;
        steps.Clear();
    }

    public void Dispose()
    {
        isDisposed = true;
        Clear();
    }

    private void End()
    {
        IsRunning = false;
        onFinish?.Invoke();
    }
}
