/*
 * Sums game time from OnStart on and invokes TaskFunc when the sum reaches Duration, or directly
 * in OnStart if Duration is zero.
 */
namespace Quillmoor;

/// <summary>Runs a callback with its object once, after a delay in game time.</summary>
public sealed class EffectTaskMB : Component
{
    private bool isCounting;
    private double elapsed;

    public double Duration { get; set; } = 2;

    public bool IsFollowObj { get; set; } = true;

    public Action<SceneObject>? TaskFunc { get; set; }

    public void Reset() => (isCounting, elapsed) = (false, 0);

    protected override void OnStart()
    {
        if (Duration == 0)
            TaskFunc?.Invoke(Object);
        else
            isCounting = true;
    }

    protected override void OnUpdate()
    {
        if (!isCounting || (elapsed += Run.Clock.Delta) < Duration)
            return;
        // Cleared before the call, so a callback that throws is not repeated on the next update.
        isCounting = false;
        TaskFunc?.Invoke(Object);
    }

    /// <summary>
    /// Drops a pending callback; only OnStart begins counting again.
    /// </summary>
    protected override void OnDisable() => Reset();
}
