namespace Quillmoor.Engine;

/// <summary>Combines tweens that run one after another or at the same time.</summary>
public sealed class TweenSequence : Tween
{
    private readonly List<(double At, Tween Part)> parts = [];
    private double lastAt;
    private double shown;

    internal TweenSequence() : base(0, null)
    {
    }

    public TweenSequence Append(Tween part) => Insert(Seconds, part);

    /// <summary>Starts a tween together with the one that was added last.</summary>
    public TweenSequence Join(Tween part) => Insert(lastAt, part);

    public TweenSequence AppendWait(double seconds)
    {
        Seconds += seconds;
        return this;
    }

    public TweenSequence AppendCall(Action call) => Insert(Seconds, new Tween(0, null).Then(call));

    public TweenSequence Insert(double at, Tween part)
    {
        part.InSequence = true;
        part.IsRunning = true;
        parts.Add((at, part));
        lastAt = at;
        // A part that repeats forever counts as one loop and ends with the sequence.
        Seconds = Math.Max(Seconds, at + (double.IsFinite(part.TotalSeconds) ? part.TotalSeconds : part.Seconds));
        return this;
    }

    protected override void EndTurn(float part) => Show(part);

    protected override void Show(float part)
    {
        var now = part * Seconds;
        var isBack = now < shown;
        shown = now;
        if (isBack)
        {
            for (var i = parts.Count - 1; i >= 0; i--)
                parts[i].Part.MoveBackTo(now - parts[i].At);
            return;
        }
        var wasRunning = IsRunning;
        foreach (var (at, item) in parts.ToArray())
        {
            // A callback may have stopped the sequence.
            if (wasRunning && !IsRunning)
                return;
            if (item.IsRunning && now >= at - 1e-9)
                item.MoveTo(now - at + 1e-9);
        }
    }
}
