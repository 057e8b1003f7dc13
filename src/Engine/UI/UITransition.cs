namespace Quillmoor.Engine;

/// <summary>An animation of a component's children, defined in its layout. Code can run callbacks at its labels.</summary>
public sealed class UITransition
{
    private readonly UITransitionPlan plan;
    private readonly Step[] steps;
    private readonly Dictionary<string, Action> hooks = [];
    private Tween? clock;
    private Action? done;
    private double time, called;
    private int timesLeft;

    internal UITransition(UITransitionPlan plan)
    {
        this.plan = plan;
        steps = [.. plan.Steps.Select(static step => new Step { Plan = step, From = step.From, To = step.To })];
    }

    public string Name => plan.Name;

    public UIComponent Owner { get; internal set; } = null!;

    public bool IsPlaying => clock != null;

    public bool IgnoresTimeScale { get; set; } = true;

    /// <summary>The duration of one loop. Infinite if one of the tweens repeats forever.</summary>
    public double Seconds => plan.Seconds;

    internal bool IsAuto => plan.IsAuto;

    /// <summary>Plays the transition, or repeats it forever if <paramref name="times"/> is below 0. An earlier callback runs first.</summary>
    public void Play(Action? done = null, int times = 1, double delay = 0)
    {
        var before = this.done;
        Stop();
        before?.Invoke();
        // The callback may have started the transition again.
        End();
        (this.done, timesLeft) = (done, times);
        if (times == 0)
        {
            Finish();
            return;
        }
        time = -delay;
        Rewind();
        var run = Owner.Run;
        clock = run.Tweens.Run(1, _ => Advance(run.Clock.Motion(IgnoresTimeScale))).Loop(-1).For(this).IgnoreTimeScale();
        if (delay <= 0)
            Advance(0);
    }

    /// <summary>Stops the transition without calling back. With <paramref name="complete"/> the objects jump to their final state.</summary>
    public void Stop(bool complete = true)
    {
        done = null;
        if (clock == null)
            return;
        End();
        if (complete && !double.IsInfinity(Seconds))
            Show(Seconds);
    }

    public void SetPaused(bool paused) => clock?.IsPaused = paused;

    /// <summary>Sets the callback for a label. It replaces an earlier one.</summary>
    public void SetHook(string label, Action call) => hooks[label] = call;

    public void ClearHooks() => hooks.Clear();

    /// <summary>Returns the time of a label in seconds, or NaN if there is no such label.</summary>
    public double GetLabelTime(string label) => plan.Steps.FirstOrDefault(step => step.Label == label)?.End ?? double.NaN;

    /// <summary>Replaces the end value of a labelled tween. For a move, the value is a position instead of an offset.</summary>
    public void SetValue(string label, params float[] values)
    {
        foreach (var step in steps.Where(step => step.Plan.Label == label && values.Length > 0))
        {
            step.To = new Vector2(values[0], values[^1]);
            step.IsPlace = step.Plan.Kind == UIStepKind.Move;
        }
    }

    /// <summary>Makes a labelled tween animate another object.</summary>
    public void SetTarget(string label, UIObject target)
    {
        foreach (var step in steps.Where(step => step.Plan.Label == label))
            step.Target = target;
    }

    internal void PlayAuto() => Play(null, plan.Times);

    private void Advance(double delta)
    {
        time += delta;
        if (time < 0)
            return;
        Show(Math.Min(time, Seconds));
        CallHooks(time + 1e-9);
        if (time < Seconds || clock == null)
            return;
        if (timesLeft > 0 && --timesLeft == 0)
        {
            End();
            Finish();
            return;
        }
        time -= Math.Max(Seconds, 1e-3);
        Rewind();
    }

    /// <summary>Restarts all steps and labels.</summary>
    private void Rewind()
    {
        called = -1;
        foreach (var step in steps)
            step.IsOver = false;
    }

    private void End()
    {
        clock?.Kill();
        clock = null;
    }

    private void Finish()
    {
        var call = done;
        done = null;
        call?.Invoke();
    }

    private void CallHooks(double until)
    {
        var after = called;
        called = until;
        if (hooks.Count > 0)
            CallHooks(after, until);
    }

    /// <summary>Runs the callbacks of all labels between two points in time, in their order.</summary>
    private void CallHooks(double after, double until)
    {
        var playing = clock;
        var passed = plan.Steps.Where(step => step.Label.Length > 0 && step.End > after && step.End <= until);
        foreach (var step in passed.OrderBy(static step => step.End).ToArray())
        {
            if (playing == clock && hooks.TryGetValue(step.Label, out var call))
                Owner.Run.Guard(call, $"{Owner.Name}.{Name}");
        }
    }

    private void Show(double now)
    {
        foreach (var step in steps)
        {
            if (!step.IsOver && now >= step.Plan.At - 1e-9 && Find(step) is { } target)
                Show(step, target, now - step.Plan.At);
        }
    }

    private UIObject? Find(Step step) => step.Target ??= step.Plan.Of.Length == 0 ? Owner : Owner.GetChild(step.Plan.Of);

    private void Show(Step step, UIObject target, double since)
    {
        var plan = step.Plan;
        step.IsOver = since >= plan.Seconds * (plan.Times < 0 ? double.PositiveInfinity : plan.Times);
        var value = Vector2.Lerp(step.From, step.IsPlace ? step.To - target.Position : step.To, plan.PartAt(since));
        switch (plan.Kind)
        {
            case UIStepKind.Scale:
                target.Scale = value;
                break;
            case UIStepKind.Alpha:
                target.Alpha = value.X;
                break;
            case UIStepKind.Rotate:
                target.Rotation = value.X;
                break;
            case UIStepKind.Move:
                target.Shift = value;
                break;
            case UIStepKind.Visible:
                target.Visible = step.To.X > 0;
                break;
            case UIStepKind.Picture:
                UIProperty.Find("src")!.Set(target, plan.Text);
                break;
            case UIStepKind.Page when plan.Text.Split(':') is [var name, var page] && (target as UIComponent)?.GetController(name) is { } controller:
                controller.SelectPage(page);
                break;
            case UIStepKind.Transition:
                (target as UIComponent)?.GetTransition(plan.Text)?.Play();
                (target as UIFigure)?.Start(plan.Text);
                break;
            case UIStepKind.Sound:
                Owner.Run.UI.PlaySound(plan.Text);
                break;
        }
    }

    private sealed class Step
    {
        public required UIStep Plan { get; init; }

        public UIObject? Target { get; set; }

        public Vector2 From { get; init; }

        public Vector2 To { get; set; }

        /// <summary>True if <see cref="To"/> is a position instead of an offset.</summary>
        public bool IsPlace { get; set; }

        public bool IsOver { get; set; }
    }
}
