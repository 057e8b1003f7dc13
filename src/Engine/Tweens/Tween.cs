namespace Quillmoor.Engine;

/// <summary>A value that moves over time, alone or as a part of a sequence.</summary>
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

    /// <summary>The length of one turn, without the delay.</summary>
    public double Seconds { get; protected set; }

    /// <summary>The length of all turns; endless ones never end.</summary>
    public double TotalSeconds => loops < 0 ? double.PositiveInfinity : delay + Seconds * loops;

    public bool IsRunning { get; internal set; }

    public bool IsPaused { get; set; }

    /// <summary>Goes on while the game's time stands still.</summary>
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

    /// <summary>Repeats it; below 0 without end.</summary>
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

    /// <summary>Lets some time pass between two steps: each costs a new picture, and a slow change does not need one in every frame.</summary>
    public Tween Every(double seconds)
    {
        rest = seconds;
        return this;
    }

    /// <summary>Names what it belongs to, for <see cref="Tweener.Kill"/>.</summary>
    public Tween For(object target)
    {
        Target = target;
        return this;
    }

    /// <summary>Ends it where it stands, or at its end with the call that was asked for.</summary>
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

    /// <summary>Shows the state at a time since the start and ends it when that time is over.</summary>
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

    /// <summary>Shows an earlier state, from which it runs again.</summary>
    internal void MoveBackTo(double time)
    {
        Turn(time, out turn, out var part);
        Show(ShownAt(turn, part));
        IsRunning = true;
    }

    /// <summary>Called before another turn begins, with the state in which the one before ended.</summary>
    protected virtual void EndTurn(float part) { }

    protected virtual void Show(float part) => apply?.Invoke(Easing.At(ease, part, overshoot));

    /// <summary>The turn of a moment and the part of it that has passed; true when no turn is left.</summary>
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
