namespace Quillmoor;

public enum TaskState
{
    None = 0,
    Running = 1,
    Success = 2,
    Failure = 3,
}

/// <summary>A step that goes on over several frames and ends well or badly.</summary>
public class FlowTask
{
    // Its end was not reported yet, so the next tick reports it and starts nothing anew.
    private bool justFinished;

    // Counts its runs. Another one, or a reset, ends the one under way.
    private int runs;

    public TaskState State { get; private set; }

    public bool IsRunning => State == TaskState.Running;

    /// <summary>0 to 1.</summary>
    public virtual float Progress { get; set; }

    public virtual string Name => "";

    /// <summary>What came of it.</summary>
    public virtual string Message => "";

    /// <summary>What the tick that started the step brought along.</summary>
    protected object? Owner { get; private set; }

    /// <summary>The game time at which the step last began.</summary>
    protected double StartTime { get; private set; }

    internal Action<bool>? OnFinished { get; private set; }

    /// <summary>Ticks the step each frame until it ends, then tells how. A running one goes on and tells the new caller.</summary>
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

    /// <summary>Its next tick begins it anew, though nobody was told of its end.</summary>
    internal void ForgetEnd() => justFinished = false;

    protected virtual void OnStart() { }

    protected virtual void OnUpdate() { }

    protected virtual void OnEnd() { }

    protected virtual void OnReset() { }

    /// <summary>Somebody ended the step while it did not run.</summary>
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

    /// <summary>What throws has failed.</summary>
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
