namespace Quillmoor.Engine;

public partial class UIObject
{
    private UIDrag? drag;

    /// <summary>Raised when the pointer was pressed and released on the object.</summary>
    public event Action<UIEvent>? Clicked;

    public event Action<UIEvent>? TouchBegan;

    public event Action<UIEvent>? TouchMoved;

    public event Action<UIEvent>? TouchEnded;

    /// <summary>Raised instead of <see cref="TouchEnded"/> if another object has taken over the touch.</summary>
    public event Action? TouchCancelled;

    /// <summary>Raised with the dragged data when the player drops an object here.</summary>
    public event Action<object?>? Dropped;

    public bool IsDraggable
    {
        get => drag != null;
        set => drag = value ? drag ?? new UIDrag(this) : null;
    }

    /// <summary>Data for the object on which this one is dropped.</summary>
    public object? DragData { get; set; }

    /// <summary>Replaces all click handlers.</summary>
    public void SetClick(Action call)
    {
        ClearClicks();
        OnClick(call);
    }

    /// <summary>Adds a click handler. A handler that is added twice is called once.</summary>
    public void OnClick(Action<UIEvent> call)
    {
        Clicked -= call;
        Clicked += call;
    }

    /// <summary>Adds a click handler. A handler that is added twice is called once.</summary>
    public void OnClick(Action call)
    {
        RemoveClick(call);
        Clicked += Wrap(call);
    }

    public void RemoveClick(Action call)
    {
        foreach (var known in Clicked?.GetInvocationList() ?? [])
        {
            if (known.Target is ClickCall wrapped && wrapped.Call == call)
                Clicked -= (Action<UIEvent>)known;
        }
    }

    public void ClearClicks() => Clicked = null;

    /// <summary>Raises <see cref="Dropped"/> on the object or on its nearest parent with a listener.</summary>
    internal void Drop(object? data)
    {
        if (Dropped != null)
            Dropped(data);
        else
            Parent?.Drop(data);
    }

    /// <summary>True if code listens for touches on this object.</summary>
    public bool IsListening => Clicked != null || TouchBegan != null;

    /// <summary>Returns true if code listens for touches with other handlers than <paramref name="calls"/>.</summary>
    public bool HasOtherHandlers(ICollection<Action> calls) => TouchBegan != null
        || (Clicked?.GetInvocationList() ?? []).Any(known => known.Target is not ClickCall wrapped || !calls.Contains(wrapped.Call));

    /// <summary>Returns the topmost touchable object at a point, or null. The point is in local coordinates.</summary>
    protected internal virtual UIObject? HitTest(Vector2 point) =>
        point.X >= 0 && point.Y >= 0 && point.X < width && point.Y < height ? this : null;

    protected internal virtual void OnTouchBegin(UIEvent touch)
    {
        drag?.Begin(touch);
        TouchBegan?.Invoke(touch);
    }

    protected internal virtual void OnTouchMove(UIEvent touch)
    {
        drag?.Move(touch);
        TouchMoved?.Invoke(touch);
    }

    protected internal virtual void OnTouchEnd(UIEvent touch)
    {
        drag?.End(touch);
        TouchEnded?.Invoke(touch);
    }

    /// <summary>Called when another object has taken over a touch that this object had captured.</summary>
    protected internal virtual void OnTouchCancelled() => TouchCancelled?.Invoke();

    protected internal virtual void OnWheel(UIEvent wheel) { }

    protected internal virtual void OnClicked(UIEvent click) => Clicked?.Invoke(click);

    private void ClearListeners()
    {
        Clicked = TouchBegan = TouchMoved = TouchEnded = null;
        Dropped = null;
        TouchCancelled = null;
    }

    private static Action<UIEvent> Wrap(Action call) => new ClickCall(call).Run;

    private sealed record ClickCall(Action Call)
    {
        public void Run(UIEvent click) => Call();
    }
}
