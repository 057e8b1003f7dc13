namespace Quillmoor.Engine;

/// <summary>Anything on the UI's stage. Places are design pixels from the parent's top left, y points down.</summary>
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

    public bool Visible
    {
        get => visible;
        set
        {
            if (visible == value)
                return;
            Show(ref visible, value);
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

    /// <summary>Is the other one, or hangs somewhere below it.</summary>
    public bool IsWithin(UIObject owner) => this == owner || (Parent?.IsWithin(owner) ?? false);

    /// <summary>From this object's own space to its parent's.</summary>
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

    /// <summary>From this object's own space to the stage's.</summary>
    public Matrix3x2 ToRoot => Parent == null ? this == Run.UI ? Matrix3x2.Identity : ToParent : ToParent * Parent.ToRoot;

    public Vector2 LocalToRoot(Vector2 point) => Vector2.Transform(point, ToRoot);

    /// <summary>From the stage into this object's own space, of which nothing but its corner is left while its scale is 0.</summary>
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
        PlaceChanged();
        OnSizeChanged(old);
        Group?.OnContentChanged();
        SizeChanged?.Invoke();
    }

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

    /// <summary>Calls after some seconds of game time, unless the object is gone by then.</summary>
    public Tween After(double seconds, Action call) => Run.Tweens.Wait(seconds).For(this).Then(call);

    public virtual void Dispose()
    {
        if (IsDisposed)
            return;
        RemoveFromParent();
        IsDisposed = true;
        foreach (var follower in followers ?? [])
            follower.End();
        ForgetListeners();
        GC.SuppressFinalize(this);
    }

    public override string ToString() => $"{GetType().Name} '{Name}'";

    /// <summary>Draws in the object's own space.</summary>
    protected internal virtual void Draw(SKCanvas canvas) { }

    protected virtual void OnSizeChanged(Vector2 oldSize) { }

    protected internal virtual void OnAdded() { }

    protected internal virtual void OnRemoved() => Removed?.Invoke();

    /// <summary>Follows its parent's size: it keeps its distance from this point of the parent, 0 to 1 of its size.</summary>
    internal Vector2 Pin { get; set; }

    /// <summary>The place of the parent from which a pinned object's distance is counted.</summary>
    internal Vector2 PinnedPlace =>
        Pin == Vector2.Zero || Parent == null ? Vector2.Zero : Pin * (Parent.Size - Size) + (pivotAsAnchor ? pivot * Size : Vector2.Zero);

    /// <summary>Grows with its parent, 1 along an axis that does.</summary>
    internal Vector2 Stretch { get; set; }

    /// <summary>The offset from the object's position while a motion lasts.</summary>
    public Vector2 Shift { get => shift; set => Place(ref shift, value); }

    /// <summary>How much smaller a press makes it, whatever else changes its scale meanwhile.</summary>
    internal float PressScale { get => pressScale; set => Place(ref pressScale, value); }

    /// <summary>The layout shows it on the present pages.</summary>
    internal bool IsOnPage
    {
        get => onPage;
        set
        {
            Show(ref onPage, value);
            Group?.OnContentChanged();
        }
    }

    /// <summary>Visible for itself, on the present pages and with its group.</summary>
    internal bool IsShown => visible && onPage && (Group?.IsShown ?? true);

    /// <summary>The part of the width that the object's text or picture fills.</summary>
    internal virtual (float Left, float Width) Content => (0, width);

    internal bool IsSeen => IsShown && alpha > 0;

    /// <summary>Draws each of its points once, so that it fades without a layer of its own.</summary>
    internal virtual bool IsOnePicture => false;

    /// <summary>Names the last change of its own picture, of anything below it or of its place.</summary>
    internal long Stamp { get; private set; } = GameRun.Current.NewStamp();

    /// <summary>What the drawing knows of how long it has not changed.</summary>
    internal UIIdleCounter IdleFrames;

    internal void FollowParent(Vector2 grown)
    {
        Position += Pin * grown;
        if (Stretch != Vector2.Zero)
            Size += Stretch * grown;
    }

    /// <summary>Says that its picture is out of date, and with it the picture of everything above in which it is seen.</summary>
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

    /// <summary>Something changed that decides whether, how clearly and in which colours it is seen.</summary>
    internal virtual void OnShownChanged() => Stamp = Run.NewStamp();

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
        Stamp = Run.NewStamp();
        if (IsSeen)
            Parent?.Redraw();
    }
}
