namespace Quillmoor;

/// <summary>A page of the console.</summary>
public abstract class DebuggerWindow
{
    /// <summary>Runs once, with what it was registered with.</summary>
    public virtual void Initialize(params object[] args) { }

    public virtual void Shutdown() { }

    /// <summary>It becomes the chosen page of its group.</summary>
    public virtual void OnEnter() { }

    public virtual void OnLeave() { }

    /// <summary>Runs each frame while it is chosen, seen or not. Seconds of the game and of the clock.</summary>
    public virtual void OnUpdate(double elapsed, double realElapsed) { }

    /// <summary>Runs each frame while it is seen. It builds its content in an empty room, and keeps it up to date later.</summary>
    public virtual void OnDraw(UIComponent room) { }
}
