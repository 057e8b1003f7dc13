namespace Quillmoor.Engine;

/// <summary>An animated value. It can be a part of a sequence.</summary>
public class Tween
{
    private readonly Action<float>? apply;
    private Ease ease;
    private float overshoot = Easing.Overshoot;
    private int loops = 1;
    private bool backAndForth;
    private Action? done;
    private double delay;
    private double passed;
    private double turn;
    private double rest, shown = double.NegativeInfinity;

    internal Tween(double seconds, Action<float>? apply)
    {
        Seconds = Math.Max(0, seconds);
        this.apply = apply;
    }

    /// <summary>Duration of one loop in seconds, without the delay.</summary>
    public double Seconds { get; protected set; }

    /// <summary>Duration of all loops. Infinite if the tween repeats forever.</summary>
    public double TotalSeconds => loops < 0 ? double.PositiveInfinity : delay + Seconds * loops;

    public bool IsRunning { get; internal set; }

    public bool IsPaused { get; set; }

    /// <summary>True if the tween continues while the game is paused.</summary>
    public bool IgnoresTimeScale { get; private set; }

    internal bool InSequence { get; set; }

    internal object? Target { get; private set; }

    public Tween With(Ease ease, float overshoot = Easing.Overshoot)
    {
        (this.ease, this.overshoot) = (ease, overshoot);
        return this;
    }

    public Tween After(double seconds)
    {
        delay = seconds;
        return this;
    }

    /// <summary>Repeats the tween. A negative number repeats it forever.</summary>
    public Tween Loop(int times, bool backAndForth = false)
    {
        (loops, this.backAndForth) = (times, backAndForth);
        return this;
    }

    public Tween IgnoreTimeScale()
    {
        IgnoresTimeScale = true;
        return this;
    }

    public Tween Then(Action done)
    {
        this.done += done;
        return this;
    }

    /// <summary>Updates the value only at this interval. Each update renders a frame, and slow changes do not need 60 per second.</summary>
    public Tween Every(double seconds)
    {
        rest = seconds;
        return this;
    }

    /// <summary>Sets the owner, for <see cref="Tweener.Kill"/>.</summary>
    public Tween For(object target)
    {
        Target = target;
        return this;
    }

    /// <summary>Stops the tween. With <paramref name="complete"/> it jumps to its end and runs its callback.</summary>
    public void Kill(bool complete = false)
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        if (!complete)
            return;
        Show(ShownAt(loops - 1, 1));
        done?.Invoke();
    }

    internal void Advance(double delta)
    {
        if (IsPaused)
            return;
        passed += delta;
        if (passed - shown < rest)
            return;
        shown = passed;
        MoveTo(passed);
    }

    /// <summary>Applies the value for a time since the start. Ends the tween if its duration is over.</summary>
    internal void MoveTo(double time)
    {
        if (time < delay)
            return;
        var isOver = Turn(time, out var now, out var part);
        if (now > turn)
            EndTurn(ShownAt(turn, 1));
        turn = now;
        Show(ShownAt(now, part));
        if (!isOver || !IsRunning)
            return;
        IsRunning = false;
        done?.Invoke();
    }

    /// <summary>Applies an earlier value, from which the tween continues.</summary>
    internal void MoveBackTo(double time)
    {
        Turn(time, out turn, out var part);
        Show(ShownAt(turn, part));
        IsRunning = true;
    }

    /// <summary>Called at the end of each loop except the last one, with the value at which it ended.</summary>
    protected virtual void EndTurn(float part) { }

    protected virtual void Show(float part) => apply?.Invoke(Easing.At(ease, part, overshoot));

    /// <summary>Calculates the current loop and the progress within it. Returns true if all loops are over.</summary>
    private bool Turn(double time, out double turn, out float part)
    {
        var passed = Seconds > 0 ? Math.Max(0, time - delay) / Seconds : Math.Max(1, loops);
        turn = Math.Floor(passed);
        part = (float)(passed - turn);
        if (loops < 0 || turn < loops)
            return false;
        (turn, part) = (loops - 1, 1);
        return true;
    }

    private float ShownAt(double turn, float part) => backAndForth && turn % 2 == 1 ? 1 - part : part;
}
