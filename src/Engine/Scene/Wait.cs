namespace Quillmoor.Engine;

public enum WaitPhase
{
    Update,
    FixedStep,
    EndOfFrame,
}

/// <summary>When a routine began to wait.</summary>
public readonly record struct WaitStart(double Time, double UnscaledTime, long Frame);

/// <summary>What a routine yields to be resumed later. It holds no state of one waiter, so it can be shared. Yielding null waits for the next frame.</summary>
public abstract class Wait
{
    public virtual WaitPhase Phase => WaitPhase.Update;

    /// <summary>A wait that is over at once does not cost a frame.</summary>
    public virtual bool TestsAtOnce => false;

    public abstract bool IsOver(GameRun run, WaitStart since);

    /// <summary>Where the next wait begins: now, or earlier when this one ended between two frames.</summary>
    internal virtual WaitStart EndOf(WaitStart since, WaitStart now) => now;
}

/// <summary>Waits for seconds of game time, or of unscaled time.</summary>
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

/// <summary>Waits until the test is true; it is asked at once and then once a frame.</summary>
public sealed class WaitUntil(Func<bool> test) : Wait
{
    public override bool TestsAtOnce => true;

    public override bool IsOver(GameRun run, WaitStart since) => test();
}
