namespace Quillmoor;

/// <summary>Runs an action once after a delay. If the same action is added again, it gets a new due time.</summary>
public sealed class SimpleTimer : BaseTimer
{
    private readonly List<(Action Action, double DueAt)> waiting = [];
    private readonly List<(Action Action, double DueAt)> due = [];

    /// <summary>Runs the action at once if the delay is 0 or less.</summary>
    public void AddTimer(double delay, Action? action)
    {
        if (action == null)
            return;
        if (delay <= 0)
        {
            action();
            return;
        }
        RemoveTimer(action);
        waiting.Add((action, Now + delay));
    }

    public void RemoveTimer(Action action) => waiting.RemoveAll(entry => entry.Action == action);

    public override void ClearAll()
    {
        waiting.Clear();
        due.Clear();
    }

    protected override void OnUpdate()
    {
        if (waiting.Count == 0)
            return;
        due.Clear();
        foreach (var entry in waiting)
        {
            if (IsDue(entry.DueAt))
                due.Add(entry);
        }
        if (due.Count > 1)
            due.Sort(static (a, b) => a.DueAt.CompareTo(b.DueAt));
        for (var i = 0; i < due.Count; i++)
        {
            // An earlier action may have removed or postponed this one.
            if (waiting.Remove(due[i]))
                Call(static action => action(), due[i].Action);
        }
    }
}
