namespace Quillmoor.Engine;

/// <summary>Anything on the UI's stage. Places are design pixels from the parent's top left, y points down.</summary>
public class UIObject : IDisposable
{
    private float x, y, width, height, alpha = 1, rotation;
    private Vector2 scale = Vector2.One;
    private Vector2 pivot, shift;
    private bool visible = true, onPage = true, grayed, enabled = true, pivotAsAnchor;
    private int sortingOrder;
    private UIDrag? drag;
    private List<UIFollower>? followers;

    /// <summary>Raised by a press and release on the object.</summary>
    public event Action<UIEvent>? Clicked;

    public event Action<UIEvent>? TouchBegan;

    public event Action<UIEvent>? TouchMoved;

    public event Action<UIEvent>? TouchEnded;

    public event Action? Added;

    /// <summary>Raised when the object leaves the stage.</summary>
    public event Action? Removed;

    public event Action? SizeChanged;

    /// <summary>Something that was dragged was let go on the object; with its data.</summary>
    public event Action<object?>? Dropped;

    internal event Action<Vector2>? Moved;

    public GameRun Run { get; } = GameRun.Current;

    public string Name { get; set; } = "";

    public UIComponent? Parent { get; internal set; }

    public bool IsDisposed { get; private set; }

    /// <summary>The player can pull it along.</summary>
    public bool IsDraggable
    {
        get => drag != null;
        set => drag = value ? drag ?? new UIDrag(this) : null;
    }

    /// <summary>What it hands to the object that it is dropped on.</summary>
    public object? DragData { get; set; }

    /// <summary>Free for the game.</summary>
    public object? Data { get; set; }

    public bool Touchable { get; set; } = true;

    public UIGroup? Group { get; internal set; }

    public float X { get => x; set => Position = new Vector2(value, y); }

    public float Y { get => y; set => Position = new Vector2(x, value); }

    public Vector2 Position
    {
        get => new(x, y);
        set
        {
            var moved = value - Position;
            if (moved == Vector2.Zero)
                return;
            (x, y) = (value.X, value.Y);
            PlaceChanged();
            OnMoved(moved);
            Moved?.Invoke(moved);
        }
    }

    public float Width { get => width; set => SetSize(value, height); }

    public float Height { get => height; set => SetSize(width, value); }

    public Vector2 Size { get => new(width, height); set => SetSize(value.X, value.Y); }

    public Vector2 Scale { get => scale; set => Place(ref scale, value); }

    public float ScaleX { get => scale.X; set => Scale = scale with { X = value }; }

    public float ScaleY { get => scale.Y; set => Scale = scale with { Y = value }; }

    /// <summary>The point about which it turns and grows, 0 to 1 of its size.</summary>
    public Vector2 Pivot { get => pivot; set => Place(ref pivot, value); }

    /// <summary>The position names the pivot's place and not that of the top left corner.</summary>
    public bool PivotAsAnchor { get => pivotAsAnchor; set => Place(ref pivotAsAnchor, value); }

    /// <summary>Degrees, clockwise.</summary>
    public float Rotation { get => rotation; set => Place(ref rotation, value); }

    public float Alpha { get => alpha; set => Show(ref alpha, value); }

    public bool Visible { get => visible; set => Show(ref visible, value); }

    public bool Grayed
    {
        get => grayed;
        set
        {
            if (grayed == value)
                return;
            Show(ref grayed, value);
            OnGrayed();
        }
    }

    /// <summary>Off: greyed and not to be touched.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            Touchable = value;
            Grayed = !value;
        }
    }

    /// <summary>Children with a higher one are drawn above their neighbours, whatever the order of the children.</summary>
    public int SortingOrder
    {
        get => sortingOrder;
        set
        {
            if (sortingOrder == value)
                return;
            sortingOrder = value;
            Parent?.SortChildren();
        }
    }

    /// <summary>The text as code set it, null on everything that is no text. Setting it marks a text as shown by the game.</summary>
    public virtual string? CodeText
    {
        get => null;
        set { }
    }

    /// <summary>Hangs below the stage, visible or not.</summary>
    public bool OnStage => this == Run.UI || (Parent?.OnStage ?? false);

    /// <summary>From this object's own space to its parent's.</summary>
    public Matrix3x2 ToParent
    {
        get
        {
            var about = new Vector2(width * pivot.X, height * pivot.Y);
            var place = new Vector2(x, y) + shift + (pivotAsAnchor ? Vector2.Zero : about);
            return Matrix3x2.CreateTranslation(-about)
                * Matrix3x2.CreateScale(scale)
                * Matrix3x2.CreateRotation(rotation * MathF.PI / 180)
                * Matrix3x2.CreateTranslation(place);
        }
    }

    /// <summary>From this object's own space to the stage's.</summary>
    public Matrix3x2 ToRoot => Parent == null ? this == Run.UI ? Matrix3x2.Identity : ToParent : ToParent * Parent.ToRoot;

    public Vector2 LocalToRoot(Vector2 point) => Vector2.Transform(point, ToRoot);

    public Vector2 RootToLocal(Vector2 point)
    {
        Matrix3x2.Invert(ToRoot, out var back);
        return Vector2.Transform(point, back);
    }

    public void Center()
    {
        if (Parent != null)
            Position = (Parent.Size - Size) / 2 + (pivotAsAnchor ? Size * pivot : Vector2.Zero);
    }

    public void SetSize(float newWidth, float newHeight)
    {
        if (width == newWidth && height == newHeight)
            return;
        var old = Size;
        (width, height) = (newWidth, newHeight);
        var grown = Size - old;
        if (Pin != Vector2.Zero)
            Position -= Pin * grown - (pivotAsAnchor ? pivot * grown : Vector2.Zero);
        Redraw();
        PlaceChanged();
        OnSizeChanged(old);
        SizeChanged?.Invoke();
    }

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

    /// <summary>Keeps a distance to another object, or a size, when that one changes; as a part of its size if wanted.</summary>
    public void AddRelation(UIObject target, UIRelation kind, bool asPart = false)
    {
        RemoveRelation(target, kind);
        (followers ??= []).Add(new UIFollower(this, target, kind, asPart));
    }

    public void RemoveRelation(UIObject target, UIRelation kind)
    {
        if (followers?.Find(follower => follower.Target == target && follower.Kind == kind) is not { } known)
            return;
        known.End();
        followers.Remove(known);
    }

    public void RemoveFromParent() => Parent?.RemoveChild(this);

    public virtual void Dispose()
    {
        if (IsDisposed)
            return;
        RemoveFromParent();
        IsDisposed = true;
        foreach (var follower in followers ?? [])
            follower.End();
        Clicked = TouchBegan = TouchMoved = TouchEnded = null;
        GC.SuppressFinalize(this);
    }

    public override string ToString() => $"{GetType().Name} '{Name}'";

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

    /// <summary>Draws in the object's own space.</summary>
    protected internal virtual void Draw(SKCanvas canvas) { }

    /// <summary>The deepest touchable object at a point of this object's own space.</summary>
    protected internal virtual UIObject? HitTest(Vector2 point) =>
        point.X >= 0 && point.Y >= 0 && point.X < width && point.Y < height ? this : null;

    protected virtual void OnSizeChanged(Vector2 oldSize) { }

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
    protected internal virtual void OnTouchCancelled() { }

    protected internal virtual void OnWheel(UIEvent wheel) { }

    protected internal virtual void OnClicked(UIEvent click) => Clicked?.Invoke(click);

    protected internal virtual void OnAdded() => Added?.Invoke();

    protected internal virtual void OnRemoved() => Removed?.Invoke();

    /// <summary>Follows its parent's size: it keeps its distance from this point of the parent, 0 to 1 of its size.</summary>
    internal Vector2 Pin { get; set; }

    /// <summary>Grows with its parent, 1 along an axis that does.</summary>
    internal Vector2 Stretch { get; set; }

    /// <summary>How far a transition has moved it from its place.</summary>
    internal Vector2 Shift { get => shift; set => Place(ref shift, value); }

    /// <summary>The layout shows it on the present pages.</summary>
    internal bool IsOnPage
    {
        get => onPage;
        set => Show(ref onPage, value);
    }

    /// <summary>Visible for itself, on the present pages and with its group.</summary>
    internal bool IsShown => visible && onPage && (Group?.IsShown ?? true);

    internal bool IsSeen => IsShown && alpha > 0;

    /// <summary>Counts the changes of its own picture, of everything below it and of its place.</summary>
    internal int Stamp { get; private set; }

    /// <summary>What the drawing knows of how long it has not changed.</summary>
    internal UIRest Rest;

    internal void FollowParent(Vector2 grown)
    {
        Position += Pin * grown;
        if (Stretch != Vector2.Zero)
            Size += Stretch * grown;
    }

    /// <summary>Says that its picture is out of date, and with it the picture of everything above.</summary>
    protected internal void Redraw()
    {
        var seen = true;
        for (var item = this; ; item = item.Parent)
        {
            item.Stamp++;
            seen &= item.IsShown && item.alpha > 0;
            if (item.Parent != null)
                continue;
            if (seen && item is UIRoot)
                Run.Invalidate();
            return;
        }
    }

    protected virtual void OnMoved(Vector2 distance) { }

    /// <summary>Something changed that decides whether, how clearly and in which colours it is seen.</summary>
    internal virtual void OnShownChanged() => Stamp++;

    protected virtual void OnGrayed() { }

    /// <summary>Sets a value that its own picture shows.</summary>
    protected bool Set<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value))
            return false;
        place = value;
        Redraw();
        return true;
    }

    /// <summary>Sets a value that changes only where its picture stands.</summary>
    private void Place<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value))
            return;
        place = value;
        PlaceChanged();
    }

    /// <summary>Sets a value that decides whether it is seen at all.</summary>
    private void Show<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value))
            return;
        place = value;
        OnShownChanged();
        Parent?.Redraw();
    }

    private void PlaceChanged()
    {
        Stamp++;
        if (IsShown && alpha > 0)
            Parent?.Redraw();
    }

    private static Action<UIEvent> Wrap(Action call) => new ClickCall(call).Run;

    private sealed record ClickCall(Action Call)
    {
        public void Run(UIEvent click) => Call();
    }
}

/// <summary>A touch or a click on its way up from the object that was hit.</summary>
public sealed class UIEvent
{
    public required UIObject Target { get; init; }

    /// <summary>The object whose handler runs now.</summary>
    public UIObject Sender { get; internal set; } = null!;

    /// <summary>Design pixels of the stage.</summary>
    public Vector2 Position { get; init; }

    public int ClickCount { get; init; } = 1;

    public float Wheel { get; init; }

    /// <summary>Set to keep it from the objects above.</summary>
    public bool IsStopped { get; set; }

    /// <summary>Sends all further moves and the end of this touch to the sender, wherever the pointer goes.</summary>
    public bool IsCaptured { get; set; }
}
