namespace Quillmoor.Engine;

/// <summary>The behaviour of a world object. An exception in one of the methods below is logged, and the loop continues.</summary>
public abstract class Component
{
    private bool enabled = true;

    public SceneObject Object { get; internal set; } = null!;

    public GameRun Run => Object.Run;

    /// <summary>False after the component or its object was destroyed.</summary>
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

    /// <summary>True if the component, its object and all ancestors of the object are enabled.</summary>
    public bool IsActive { get; private set; }

    /// <summary>True if <see cref="OnQuit"/> is called before that of other components.</summary>
    protected internal virtual bool QuitsFirst => false;

    internal bool Started { get; set; }

    /// <summary>Starts a routine that ends with this component. The first step runs before this method returns.</summary>
    public Routine StartRoutine(IEnumerator steps) => Run.Scene.Routines.Start(this, steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines() => Run.Scene.Routines.StopAll(this);

    /// <summary>Destroys the component at the end of the frame.</summary>
    public void Destroy() => Run.Scene.DestroyLater(this);

    public void DestroyNow() => Object.Remove(this);

    /// <summary>Called when the component is added.</summary>
    protected internal virtual void OnWake() { }

    protected internal virtual void OnEnable() { }

    protected internal virtual void OnDisable() { }

    /// <summary>Called before the component's first frame.</summary>
    protected internal virtual void OnStart() { }

    protected internal virtual void OnUpdate() { }

    /// <summary>Called after all updates and routines of the frame.</summary>
    protected internal virtual void OnLateUpdate() { }

    /// <summary>Called at fixed intervals, several times or not at all in a frame.</summary>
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
