namespace Quillmoor.Engine;

/// <summary>Base class of all UI objects. Positions are design pixels from the parent's top left corner, with y pointing down.</summary>
public partial class UIObject : IDisposable
{
    private float x, y, width, height, alpha = 1, rotation, pressScale = 1;
    private Vector2 scale = Vector2.One;
    private Vector2 pivot, shift;
    private bool visible = true, onPage = true, grayed, enabled = true, pivotAsAnchor;
    private int sortingOrder;
    private List<UIFollower>? followers;

    /// <summary>Raised when the object leaves the stage.</summary>
    public event Action? Removed;

    public event Action? SizeChanged;

    internal event Action<Vector2>? Moved;

    public GameRun Run { get; } = GameRun.Current;

    public string Name { get; set; } = "";

    public UIComponent? Parent { get; internal set; }

    public bool IsDisposed { get; private set; }

    /// <summary>Any data of the caller.</summary>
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
            OnTransformChanged();
            OnMoved(moved);
            Moved?.Invoke(moved);
        }
    }

    public float Width { get => width; set => SetSize(value, height); }

    public float Height { get => height; set => SetSize(width, value); }

    public Vector2 Size { get => new(width, height); set => SetSize(value.X, value.Y); }

    public Vector2 Scale { get => scale; set => SetTransform(ref scale, value); }

    public float ScaleX { get => scale.X; set => Scale = scale with { X = value }; }

    public float ScaleY { get => scale.Y; set => Scale = scale with { Y = value }; }

    /// <summary>The centre of rotation and scaling, as a fraction of the size.</summary>
    public Vector2 Pivot { get => pivot; set => SetTransform(ref pivot, value); }

    /// <summary>True if <see cref="Position"/> is the position of the pivot instead of the top left corner.</summary>
    public bool PivotAsAnchor { get => pivotAsAnchor; set => SetTransform(ref pivotAsAnchor, value); }

    /// <summary>Rotation in degrees, clockwise.</summary>
    public float Rotation { get => rotation; set => SetTransform(ref rotation, value); }

    public float Alpha { get => alpha; set => SetVisibility(ref alpha, value); }

    public bool Visible
    {
        get => visible;
        set
        {
            if (visible == value)
                return;
            SetVisibility(ref visible, value);
            Parent?.OnChildVisible();
            Group?.OnContentChanged();
        }
    }

    public bool Grayed
    {
        get => grayed;
        set
        {
            if (grayed == value)
                return;
            SetVisibility(ref grayed, value);
            OnGrayed();
        }
    }

    /// <summary>A disabled object is grey and ignores touches.</summary>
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

    /// <summary>Children with a higher value are drawn on top, regardless of their index.</summary>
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

    /// <summary>The text of a text object, null for all others. After it is set, a change of language does not replace it.</summary>
    public virtual string? CodeText
    {
        get => null;
        set { }
    }

    /// <summary>True if the object is a descendant of the stage. It may still be invisible.</summary>
    public bool OnStage => this == Run.UI || (Parent?.OnStage ?? false);

    /// <summary>Returns true if the object is <paramref name="owner"/> or one of its descendants.</summary>
    public bool IsWithin(UIObject owner) => this == owner || (Parent?.IsWithin(owner) ?? false);

    /// <summary>Transforms local coordinates to those of the parent.</summary>
    public Matrix3x2 ToParent
    {
        get
        {
            var about = new Vector2(width * pivot.X, height * pivot.Y);
            var place = new Vector2(x, y) + shift + (pivotAsAnchor ? Vector2.Zero : about);
            return Matrix3x2.CreateTranslation(-about)
                * Matrix3x2.CreateScale(scale * pressScale)
                * Matrix3x2.CreateRotation(rotation * MathF.PI / 180)
                * Matrix3x2.CreateTranslation(place);
        }
    }

    /// <summary>Transforms local coordinates to those of the stage.</summary>
    public Matrix3x2 ToRoot => Parent == null ? this == Run.UI ? Matrix3x2.Identity : ToParent : ToParent * Parent.ToRoot;

    public Vector2 LocalToRoot(Vector2 point) => Vector2.Transform(point, ToRoot);

    /// <summary>Converts stage coordinates to local ones. Returns (0, 0) if the scale is 0.</summary>
    public Vector2 RootToLocal(Vector2 point) => Matrix3x2.Invert(ToRoot, out var back) ? Vector2.Transform(point, back) : Vector2.Zero;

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
        OnTransformChanged();
        OnSizeChanged(old);
        Group?.OnContentChanged();
        SizeChanged?.Invoke();
    }

    /// <summary>
    /// Keeps the position or size relative to another object when that object moves or is resized. With <paramref name="asPart"/> the
    /// distance scales with its size.
    /// </summary>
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

    /// <summary>Runs a callback after a delay in game time, unless the object has been disposed.</summary>
    public Tween After(double seconds, Action call) => Run.Tweens.Wait(seconds).For(this).Then(call);

    public virtual void Dispose()
    {
        if (IsDisposed)
            return;
        RemoveFromParent();
        IsDisposed = true;
        foreach (var follower in followers ?? [])
            follower.End();
        ClearListeners();
        GC.SuppressFinalize(this);
    }

    public override string ToString() => $"{GetType().Name} '{Name}'";

    /// <summary>Draws the object in local coordinates.</summary>
    protected internal virtual void Draw(SKCanvas canvas) { }

    protected virtual void OnSizeChanged(Vector2 oldSize) { }

    protected internal virtual void OnAdded() { }

    protected internal virtual void OnRemoved() => Removed?.Invoke();

    /// <summary>The point of the parent from which the object keeps its distance, as a fraction of the parent's size.</summary>
    internal Vector2 Pin { get; set; }

    /// <summary>The position at which a pinned object has the distance 0.</summary>
    internal Vector2 PinOrigin =>
        Pin == Vector2.Zero || Parent == null ? Vector2.Zero : Pin * (Parent.Size - Size) + (pivotAsAnchor ? pivot * Size : Vector2.Zero);

    /// <summary>1 for each axis along which the object grows with its parent.</summary>
    internal Vector2 Stretch { get; set; }

    /// <summary>Offset from the position during an animation.</summary>
    public Vector2 Shift { get => shift; set => SetTransform(ref shift, value); }

    /// <summary>Extra scale factor while a button is pressed.</summary>
    internal float PressScale { get => pressScale; set => SetTransform(ref pressScale, value); }

    /// <summary>True if the layout shows the object on the selected pages.</summary>
    internal bool IsOnPage
    {
        get => onPage;
        set
        {
            SetVisibility(ref onPage, value);
            Group?.OnContentChanged();
        }
    }

    /// <summary>True if the object itself, the selected pages and its group are visible. Parents may still be hidden.</summary>
    internal bool IsShown => visible && onPage && (Group?.IsShown ?? true);

    /// <summary>The horizontal range that the text or image fills, in local coordinates.</summary>
    internal virtual (float Left, float Width) Content => (0, width);

    internal bool IsSeen => IsShown && alpha > 0;

    /// <summary>True if the object paints no pixel twice. Such an object can be faded without an extra layer.</summary>
    internal virtual bool IsOnePicture => false;

    /// <summary>Version number of the object's appearance and position. Also changes with each visible descendant.</summary>
    internal long Stamp { get; private set; } = GameRun.Current.NewStamp();

    /// <summary>Counts how long the object has not changed.</summary>
    internal UIIdleCounter IdleFrames;

    internal void FollowParent(Vector2 grown)
    {
        Position += Pin * grown;
        if (Stretch != Vector2.Zero)
            Size += Stretch * grown;
    }

    /// <summary>Marks the object and its parents as changed. Stops at an invisible object.</summary>
    protected internal void Redraw()
    {
        for (var item = this; item != null; item = item.Parent)
        {
            item.Stamp = Run.NewStamp();
            if (!item.IsSeen)
                return;
            if (item is UIRoot)
                Run.InvalidateChanged();
        }
    }

    protected virtual void OnMoved(Vector2 distance) { }

    /// <summary>Called when the visibility, transparency or colour filter has changed.</summary>
    internal virtual void OnShownChanged() => Stamp = Run.NewStamp();

    protected virtual void OnGrayed() { }

    /// <summary>Sets a field that changes how the object itself is drawn. Returns false if the value is the same.</summary>
    protected bool Set<T>(ref T target, T value)
    {
        if (EqualityComparer<T>.Default.Equals(target, value))
            return false;
        target = value;
        Redraw();
        return true;
    }

    /// <summary>Sets a field that changes only the position, scale or rotation.</summary>
    private void SetTransform<T>(ref T target, T value)
    {
        if (EqualityComparer<T>.Default.Equals(target, value))
            return;
        target = value;
        OnTransformChanged();
    }

    /// <summary>Sets a field that changes the visibility, transparency or colour filter.</summary>
    private void SetVisibility<T>(ref T target, T value)
    {
        if (EqualityComparer<T>.Default.Equals(target, value))
            return;
        target = value;
        OnShownChanged();
        Parent?.Redraw();
    }

    private void OnTransformChanged()
    {
        Stamp = Run.NewStamp();
        if (IsSeen)
            Parent?.Redraw();
    }
}
