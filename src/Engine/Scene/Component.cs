namespace Quillmoor.Engine;

/// <summary>A behaviour of a scene object. Every call below is guarded: one that fails is logged and the loop goes on.</summary>
public abstract class Component
{
    private bool enabled = true;

    /// <summary>The object that carries this component.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public GameRun Run => Object.Run;

    /// <summary>False once the component or its object was destroyed.</summary>
    public bool IsAlive { get; internal set; }

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            if (IsAlive)
                RefreshActive();
        }
    }

    /// <summary>Enabled, and so are all the objects above it.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Hears of the program's end before all others do.</summary>
    protected internal virtual bool QuitsFirst => false;

    internal bool Started { get; set; }

    /// <summary>Runs the steps as a routine that ends with this component. The first step runs inside this call.</summary>
    public Routine StartRoutine(IEnumerator steps) => Run.Scene.Routines.Start(this, steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines() => Run.Scene.Routines.StopAll(this);

    public void Destroy() => Run.Scene.DestroyLater(this);

    /// <summary>Runs inside the call that adds the component.</summary>
    protected internal virtual void OnWake() { }

    protected internal virtual void OnEnable() { }

    protected internal virtual void OnDisable() { }

    /// <summary>Runs before the component's first frame.</summary>
    protected internal virtual void OnStart() { }

    protected internal virtual void OnUpdate() { }

    /// <summary>Runs after all updates and routines of the frame.</summary>
    protected internal virtual void OnLateUpdate() { }

    /// <summary>Runs in steps of equal length, none or several a frame.</summary>
    protected internal virtual void OnFixedUpdate() { }

    protected internal virtual void OnDestroy() { }

    protected internal virtual void OnFocus(bool hasFocus) { }

    protected internal virtual void OnPause(bool isPaused) { }

    protected internal virtual void OnQuit() { }

    internal void RefreshActive()
    {
        var now = enabled && IsAlive && Object.ActiveInHierarchy;
        if (now == IsActive)
            return;
        IsActive = now;
        Run.InvalidateChanged();
        Run.Guard(now ? OnEnable : OnDisable, GetType().Name);
    }
}
