namespace Quillmoor;

/// <summary>Base class of console pages.</summary>
public abstract class DebuggerWindow
{
    /// <summary>Called once, with the arguments of the registration.</summary>
    public virtual void Initialize(params object[] args) { }

    public virtual void Shutdown() { }

    /// <summary>Called when the page is selected.</summary>
    public virtual void OnEnter() { }

    public virtual void OnLeave() { }

    /// <summary>Called in each frame while the page is selected, even if it is hidden. The parameters are game time and real time in seconds.</summary>
    public virtual void OnUpdate(double elapsed, double realElapsed) { }

    /// <summary>Called in each frame while the page is visible. Creates the content if `room` is empty, otherwise updates it.</summary>
    public virtual void OnDraw(UIComponent room) { }
}
