namespace Quillmoor;

public enum TaskState
{
    None = 0,
    Running = 1,
    Success = 2,
    Failure = 3,
}

/// <summary>A task that takes several frames and then succeeds or fails.</summary>
public class FlowTask
{
    // True if the next tick must return the result of the last run instead of starting the task again.
    private bool justFinished;

    // Number of the current run. A new run or a reset cancels the previous one.
    private int runs;

    public TaskState State { get; private set; }

    public bool IsRunning => State == TaskState.Running;

    /// <summary>The progress from 0 to 1.</summary>
    public virtual float Progress { get; set; }

    public virtual string Name => "";

    /// <summary>A description of the result.</summary>
    public virtual string Message => "";

    /// <summary>The owner that was passed when the task started.</summary>
    protected object? Owner { get; private set; }

    /// <summary>The game time at the start of the task.</summary>
    protected double StartTime { get; private set; }

    internal Action<bool>? OnFinished { get; private set; }

    /// <summary>Starts the task and calls back with its result. If it is already running, only the callback is replaced.</summary>
    public void Run(object? owner, Action<bool>? onFinished = null)
    {
        OnFinished = onFinished;
        Progress = 0;
        if (IsRunning)
            return;
        justFinished = false;
        CoroutineMgr.Instance.StartRoutine(RunSteps(owner));
    }

    public TaskState Tick(object? owner)
    {
        if (IsRunning)
        {
            Step(OnUpdate);
            justFinished = false;
        }
        else if (justFinished)
        {
            justFinished = false;
        }
        else
        {
            Start(owner);
        }
        return State;
    }

    public void Finish(bool success)
    {
        if (!IsRunning)
        {
            OnFinishIgnored();
            return;
        }
        justFinished = true;
        State = success ? TaskState.Success : TaskState.Failure;
        Progress = success ? 1 : 0;
        OnEnd();
    }

    public void Reset()
    {
        State = TaskState.None;
        justFinished = false;
        runs++;
        OnReset();
    }

    /// <summary>Lets the next tick start the task again, even if its result was not returned.</summary>
    internal void ClearResult() => justFinished = false;

    protected virtual void OnStart() { }

    protected virtual void OnUpdate() { }

    protected virtual void OnEnd() { }

    protected virtual void OnReset() { }

    /// <summary>Called when `Finish` is called although the task is not running.</summary>
    protected virtual void OnFinishIgnored() { }

    private void Start(object? owner)
    {
        StartTime = GameRun.Current.Clock.Time;
        Owner = owner;
        State = TaskState.Running;
        Step(OnStart);
        if (IsRunning)
            Step(OnUpdate);
    }

    /// <summary>Runs a method. An exception is logged and the task fails.</summary>
    private void Step(Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            LogUtil.LogError(e);
            if (IsRunning)
                Finish(false);
        }
    }

    private IEnumerator RunSteps(object? owner)
    {
        var own = ++runs;
        while (own == runs && Tick(owner) == TaskState.Running)
            yield return null;
        if (own == runs)
            OnFinished?.Invoke(State == TaskState.Success);
    }
}
