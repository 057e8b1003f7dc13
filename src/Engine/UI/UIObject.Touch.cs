namespace Quillmoor.Engine;

public partial class UIObject
{
    private UIDrag? drag;

    /// <summary>Raised by a press and release on the object.</summary>
    public event Action<UIEvent>? Clicked;

    public event Action<UIEvent>? TouchBegan;

    public event Action<UIEvent>? TouchMoved;

    public event Action<UIEvent>? TouchEnded;

    /// <summary>Another object took the touch; no end follows.</summary>
    public event Action? TouchCancelled;

    /// <summary>Something that was dragged was let go on the object; with its data.</summary>
    public event Action<object?>? Dropped;

    /// <summary>The player can pull it along.</summary>
    public bool IsDraggable
    {
        get => drag != null;
        set => drag = value ? drag ?? new UIDrag(this) : null;
    }

    /// <summary>What it hands to the object that it is dropped on.</summary>
    public object? DragData { get; set; }

    /// <summary>Replaces all calls for clicks by this one.</summary>
    public void SetClick(Action call)
    {
        ClearClicks();
        OnClick(call);
    }

    /// <summary>Adds a call for clicks; the same one added twice is called once.</summary>
    public void OnClick(Action<UIEvent> call)
    {
        Clicked -= call;
        Clicked += call;
    }

    /// <summary>Adds a call for clicks; the same one added twice is called once.</summary>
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

    /// <summary>Tells the object and, if it does not listen, those above it of what was dropped there.</summary>
    internal void Drop(object? data)
    {
        if (Dropped != null)
            Dropped(data);
        else
            Parent?.Drop(data);
    }

    /// <summary>Whether the game wants to hear of touches on the object itself.</summary>
    protected bool IsListening => Clicked != null || TouchBegan != null;

    /// <summary>The deepest touchable object at a point of this object's own space.</summary>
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

    /// <summary>Another object took the touch that this one had captured.</summary>
    protected internal virtual void OnTouchCancelled() => TouchCancelled?.Invoke();

    protected internal virtual void OnWheel(UIEvent wheel) { }

    protected internal virtual void OnClicked(UIEvent click) => Clicked?.Invoke(click);

    private void ForgetListeners()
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
