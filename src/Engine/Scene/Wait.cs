namespace Quillmoor.Engine;

public enum WaitPhase
{
    Update,
    FixedStep,
    EndOfFrame,
}

/// <summary>The time at which a wait started.</summary>
public readonly record struct WaitStart(double Time, double UnscaledTime, long Frame);

/// <summary>
/// A condition that a routine yields. It has no state of its own, so several routines can share it. Yielding null waits for the next frame.
/// </summary>
public abstract class Wait
{
    public virtual WaitPhase Phase => WaitPhase.Update;

    /// <summary>True if the condition is checked at once, so that the routine continues in the same frame if it is already met.</summary>
    public virtual bool TestsAtOnce => false;

    public abstract bool IsOver(GameRun run, WaitStart since);

    /// <summary>Returns the start time of the next wait: the exact end of this wait if it lies between two frames, otherwise now.</summary>
    internal virtual WaitStart EndOf(WaitStart since, WaitStart now) => now;
}

public sealed class WaitSeconds(double seconds, bool unscaled = false) : Wait
{
    public double Seconds => seconds;

    public override bool IsOver(GameRun run, WaitStart since) =>
        run.Clock.Frame > since.Frame
        && (unscaled ? run.Clock.UnscaledTime - since.UnscaledTime : run.Clock.Time - since.Time) >= seconds - 1e-9;

    internal override WaitStart EndOf(WaitStart since, WaitStart now) =>
        unscaled ? now with { UnscaledTime = since.UnscaledTime + seconds } : now with { Time = since.Time + seconds };
}

public sealed class WaitEndOfFrame : Wait
{
    public override WaitPhase Phase => WaitPhase.EndOfFrame;

    public override bool IsOver(GameRun run, WaitStart since) => true;
}

public sealed class WaitFixedStep : Wait
{
    public override WaitPhase Phase => WaitPhase.FixedStep;

    public override bool IsOver(GameRun run, WaitStart since) => true;
}

/// <summary>Waits for a condition. It is checked at once and then in each frame.</summary>
public sealed class WaitUntil(Func<bool> test) : Wait
{
    public override bool TestsAtOnce => true;

    public override bool IsOver(GameRun run, WaitStart since) => test();
}
