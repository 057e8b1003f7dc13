/*
 * Ticks its children from its own update, so a group can stand wherever a single task can, even
 * inside another group. The children get the group's owner. The group succeeds once they all have,
 * at its first tick if it has none. It calls a child's callback itself, because `Tick` does not.
 */
namespace Quillmoor;

public enum ExecutionMode
{
    RunInSequence = 0,
    RunInParallel = 1,
}

/// <summary>A task that runs other tasks in sequence or in parallel. It fails as soon as one of them fails.</summary>
public class FlowTaskGroup(ExecutionMode executionMode) : FlowTask
{
    private readonly List<FlowTask> children = [];
    private readonly HashSet<int> finished = [];
    private int current;

    public override float Progress => children.Count == 0 ? base.Progress : children.Average(static child => child.Progress);

    public void Add(FlowTask child) => children.Add(child);

    protected override void OnStart()
    {
        // A child that finished in its very first tick still holds that result and would return it
        // at the next tick without running.
        children.ForEach(static child => child.ClearResult());
        Rewind();
    }

    protected override void OnUpdate()
    {
        if (executionMode == ExecutionMode.RunInSequence ? TickInSequence() : TickInParallel())
            Finish(true);
    }

    protected override void OnReset()
    {
        children.ForEach(static child => child.Reset());
        Rewind();
    }

    private void Rewind()
    {
        current = 0;
        finished.Clear();
    }

    /// <summary>Returns true when all tasks have succeeded.</summary>
    private bool TickInSequence()
    {
        // Children that succeed at once share a tick: with two of them before a long one,
        // `current` goes from 0 to 2, and the next tick resumes there.
        for (; current < children.Count; current++)
        {
            var child = children[current];
            switch (child.Tick(Owner))
            {
                case TaskState.Running:
                    return false;
                case TaskState.Failure:
                    Fail(child);
                    return false;
            }
            child.OnFinished?.Invoke(true);
        }
        return true;
    }

    private bool TickInParallel()
    {
        for (var i = 0; i < children.Count; i++)
        {
            // Ticking a child that has succeeded would start it again.
            if (finished.Contains(i))
                continue;
            switch (children[i].Tick(Owner))
            {
                case TaskState.Success:
                    finished.Add(i);
                    children[i].OnFinished?.Invoke(true);
                    break;
                case TaskState.Failure:
                    Fail(children[i]);
                    return false;
            }
        }
        return finished.Count == children.Count;
    }

    private void Fail(FlowTask child)
    {
        // The group ends first, so the child's callback already sees it as failed.
        Finish(false);
        child.OnFinished?.Invoke(false);
    }
}
