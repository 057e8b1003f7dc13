/*
 * Keeps a list of children and passes stage changes, size changes, drawing and touches on to them.
 * Changes to the list go through SortChildren, which drops the sorted copy that InDrawOrder builds
 * again on demand. Draw walks this copy from back to front and HitTest from front to back, so the
 * object seen on top is also touched first. Clipping, mask and hole limit both. Drawing goes
 * through the image cache when caching is on and the component is drawn at full strength.
 */
namespace Quillmoor.Engine;

/// <summary>An object with children, controllers and transitions. Each layout file defines one and has a generated class.</summary>
public class UIComponent : UIObject
{
    private readonly List<UIObject> children = [];
    private readonly List<UIController> controllers = [];
    private readonly List<UITransition> transitions = [];
    /// <summary>
    /// Null after a change of the children, until InDrawOrder sorts them again.
    /// </summary>
    private List<UIObject>? drawOrder;
    private UIImageCache? imageCache;
    private UIObject? mask, hole;
    private bool clips;

    /// <summary>"ui://" + package id + item id. Empty if the component was not created from a layout.</summary>
    public string Address { get; internal set; } = "";

    /// <summary>True if the whole area takes touches. Otherwise only the children do.</summary>
    public bool Opaque { get; set; } = true;

    /// <summary>Hides everything outside the component's area.</summary>
    public bool Clips { get => clips; set => Set(ref clips, value); }

    /// <summary>If set, only the area of this child is visible and can be touched.</summary>
    public UIObject? MaskChild { get => mask; set => Set(ref mask, value); }

    /// <summary>If set, the area of this child is cut out. It shows the objects behind the component and passes touches to them.</summary>
    public UIObject? HoleChild { get => hole; set => Set(ref hole, value); }

    public IReadOnlyList<UIObject> Children => children;

    /// <summary>All descendants, each before its own children.</summary>
    public IEnumerable<UIObject> Descendants =>
        children.SelectMany(static child => child is UIComponent inner ? inner.Descendants.Prepend(child) : [child]);

    public IReadOnlyList<UIController> Controllers => controllers;

    public IReadOnlyList<UITransition> Transitions => transitions;

    public UIObject GetChildAt(int index) =>
        index >= 0 && index < children.Count
            ? children[index]
            : throw new ArgumentOutOfRangeException(nameof(index), $"Invalid child index {index} > {children.Count}");

    public T GetChildAt<T>(int index) where T : UIObject => (T)GetChildAt(index);

    public UIObject? GetChild(string name) => children.Find(child => child.Name == name);

    public int GetChildIndex(UIObject child) => children.IndexOf(child);

    public void AddChild(UIObject child) => AddChildAt(child, children.Count);

    /// <summary>
    /// Moves the child if it is already here, otherwise takes it from its old parent. The index is
    /// clamped: with 3 children, index 9 appends.
    /// </summary>
    public void AddChildAt(UIObject child, int index)
    {
        if (child.Parent == this)
        {
            SetChildIndex(child, index);
            return;
        }
        child.RemoveFromParent();
        child.Parent = this;
        children.Insert(Math.Clamp(index, 0, children.Count), child);
        SortChildren();
        // Off the stage the child is not told now. OnAdded of this component passes the call on
        // later.
        if (OnStage)
            child.OnAdded();
    }

    public void RemoveChild(UIObject child, bool dispose = false)
    {
        if (child.Parent == this)
        {
            // The child is out of the list and has no parent when its OnRemoved runs.
            var wasOnStage = OnStage;
            children.Remove(child);
            child.Parent = null;
            SortChildren();
            if (wasOnStage)
                child.OnRemoved();
        }
        // Also disposes an object that is not a child of this component.
        if (dispose)
            child.Dispose();
    }

    public void RemoveChildren(bool dispose = false)
    {
        // Loops over a copy, because RemoveChild changes the list.
        foreach (var child in children.ToArray())
            RemoveChild(child, dispose);
    }

    public void SetChildIndex(UIObject child, int index)
    {
        if (!children.Remove(child))
            return;
        // The index counts without the child, which has just been taken out: moving A to 1 in A,
        // B, C gives B, A, C.
        children.Insert(Math.Clamp(index, 0, children.Count), child);
        SortChildren();
    }

    public UIController? GetController(string name) => controllers.Find(controller => controller.Name == name);

    public UIController GetControllerAt(int index) => controllers[index];

    public UITransition? GetTransition(string name) => transitions.Find(transition => transition.Name == name);

    public UITransition GetTransitionAt(int index) => transitions[index];

    public override void Dispose()
    {
        if (IsDisposed)
            return;
        foreach (var transition in transitions)
            transition.Stop(complete: false);
        // A copy keeps the loop valid if a child leaves the list while it is disposed.
        foreach (var child in children.ToArray())
            child.Dispose();
        base.Dispose();
        imageCache?.Clear();
    }

    /// <summary>Runs before <see cref="OnConstruct"/>, when the children exist.</summary>
    internal virtual void OnBuilt() { }

    /// <summary>Runs once, when all children, controllers and transitions exist.</summary>
    protected internal virtual void OnConstruct() { }

    protected override void OnSizeChanged(Vector2 oldSize)
    {
        // Size is already the new one here. Growing from 100 x 50 to 120 x 50 passes (20, 0) to
        // each child.
        var grown = Size - oldSize;
        foreach (var child in children)
            child.FollowParent(grown);
        // A second pass, so that groups are fitted only after all children have followed the new
        // size.
        foreach (var child in children)
            (child as UIGroup)?.Fit();
    }

    /// <summary>Called when <see cref="UIObject.Visible"/> of a child has changed.</summary>
    internal virtual void OnChildVisible() { }

    /// <summary>The value of <see cref="UIPackages.Language"/> when the texts were last translated.</summary>
    internal int Language { get; set; }

    protected internal override void OnAdded()
    {
        base.OnAdded();
        // Catches up on a change of language that this component has not been translated for yet.
        if (Language != Run.UI.Packages.Language)
            Run.UI.Packages.TranslateAll(this);
        foreach (var child in children.ToArray())
            child.OnAdded();
        foreach (var transition in transitions.Where(static transition => transition.IsAuto))
            transition.PlayAuto();
    }

    protected internal override void OnRemoved()
    {
        foreach (var transition in transitions.Where(static transition => transition.IsAuto))
            transition.Stop(complete: false);
        // No cached images are held while the component is off the stage.
        imageCache?.Clear();
        foreach (var child in children.ToArray())
            child.OnRemoved();
        base.OnRemoved();
    }

    /// <summary>
    /// True if at most one child is seen and that child is one picture itself, so also without any
    /// seen child. UIDrawing then applies transparency directly. With two children it needs a
    /// layer, or the lower one would show through the upper one where they overlap.
    /// </summary>
    internal override bool IsOnePicture
    {
        get
        {
            UIObject? only = null;
            foreach (var child in children)
            {
                if (!child.IsSeen)
                    continue;
                if (only != null)
                    return false;
                only = child;
            }
            return only is not { IsOnePicture: false };
        }
    }

    protected internal override void Draw(SKCanvas canvas)
    {
        // The clips are not undone here, because UIDrawing.Draw restores the canvas after this
        // call.
        UIDrawing.ClipTo(canvas, mask, SKClipOperation.Intersect);
        UIDrawing.ClipTo(canvas, hole, SKClipOperation.Difference);
        var order = InDrawOrder();
        // Cached images are drawn without transparency, so a partly transparent component draws
        // its children directly. UICachedGroup turns CachesImages off while it records, so nested
        // components also take the direct way then.
        if (Run.UI.CachesImages && order.Count > 0 && Tint.Strength == 1)
        {
            (imageCache ??= new UIImageCache(this)).Draw(order, canvas);
            return;
        }
        foreach (var child in order)
            DrawChild(child, canvas);
    }

    /// <summary>True if clipping, a mask or a hole hides parts of the children.</summary>
    internal bool CutsChildren => clips || mask != null || hole != null;

    /// <summary>Deletes the cached images of the component and its descendants.</summary>
    internal void ClearImageCache()
    {
        imageCache?.Clear();
        foreach (var child in children)
            (child as UIComponent)?.ClearImageCache();
    }

    /// <summary>
    /// Used for direct drawing and for recording into cached images, so an override such as the one
    /// in UIButton affects both.
    /// </summary>
    protected internal virtual void DrawChild(UIObject child, SKCanvas canvas) => UIDrawing.Draw(child, canvas);

    protected internal override UIObject? HitTest(Vector2 point)
    {
        var inside = base.HitTest(point);
        // Rejects the point before asking the children, so they cannot be touched where they are
        // cut off.
        if (Clips && inside == null || mask != null && !Covers(mask, point) || hole != null && Covers(hole, point))
            return null;
        var order = InDrawOrder();
        for (var i = order.Count - 1; i >= 0; i--)
        {
            var child = order[i];
            // A matrix without an inverse, such as one with scale 0, leaves no area to touch.
            if (!child.IsShown || !child.Touchable || !Matrix3x2.Invert(child.ToParent, out var back))
                continue;
            // The point is converted to the child's coordinates. Without clipping, a child can be
            // hit outside the area of this component.
            if (child.HitTest(Vector2.Transform(point, back)) is { } hit)
                return hit;
        }
        return Opaque ? inside : null;
    }

    /// <summary>
    /// Left and top edges belong to the area, right and bottom edges do not: a width of 100 covers
    /// x from 0 to just below 100.
    /// </summary>
    private static bool Covers(UIObject area, Vector2 point) =>
        area.IsShown && Matrix3x2.Invert(area.ToParent, out var back) && Vector2.Transform(point, back) is var inside
        && inside.X >= 0 && inside.Y >= 0 && inside.X < area.Width && inside.Y < area.Height;

    internal void SortChildren()
    {
        // The old list is dropped and not changed, so a loop that is still drawing from it can go
        // on.
        drawOrder = null;
        Redraw();
    }

    internal void AddController(UIController controller)
    {
        controller.Owner = this;
        controllers.Add(controller);
    }

    internal void AddTransition(UITransition transition)
    {
        transition.Owner = this;
        transitions.Add(transition);
    }

    /// <summary>
    /// The sort is stable, so children with equal SortingOrder keep their list order: A, B, C with
    /// 0, 5, 0 are drawn as A, C, B.
    /// </summary>
    private List<UIObject> InDrawOrder() => drawOrder ??= [.. children.OrderBy(static child => child.SortingOrder)];
}
