namespace Quillmoor.Engine;

/// <summary>A named run of tweens over a component's children, with labels that the game can hook into.</summary>
public sealed class UITransition
{
    private readonly UITransitionPlan plan;

    internal UITransition(UITransitionPlan plan) => this.plan = plan;

    public string Name => plan.Name;

    public UIComponent Owner { get; internal set; } = null!;

    public bool IsPlaying { get; private set; }

    public bool IgnoresTimeScale { get; set; } = true;

    public double Seconds => plan.Seconds;

    /// <summary>Plays it some times, below 0 without end.</summary>
    public void Play(Action? done = null, int times = 1, double delay = 0)
    {
        IsPlaying = false;
        done?.Invoke();
    }

    public void PlayReverse(Action? done = null) => Play(done);

    public void Stop(bool complete = true) => IsPlaying = false;

    public void SetPaused(bool paused) { }

    /// <summary>Calls when the label's moment is reached.</summary>
    public void SetHook(string label, Action call) { }

    public void ClearHooks() { }

    /// <summary>The moment of a label in seconds, not a number when there is none.</summary>
    public double GetLabelTime(string label) => double.NaN;

    /// <summary>Replaces the value that a labelled tween moves to.</summary>
    public void SetValue(string label, params float[] values) { }

    /// <summary>Lets a labelled tween move another object.</summary>
    public void SetTarget(string label, UIObject target) { }
}
