namespace Quillmoor.Engine;

/// <summary>Sends pointer events to the world objects under the pointer.</summary>
public sealed class PointerSystem(GameRun run)
{
    private const float DragDistance = 10;
    private readonly PointerEvent pointer = new();
    private readonly List<BoxCollider> areas = [];
    private bool isSeen;
    private bool dragging;
    private bool releasing;

    /// <summary>All clickable areas, in the order of their creation.</summary>
    public IReadOnlyList<BoxCollider> Areas => areas;

    /// <summary>The object with the keyboard focus. The previous object is notified of a change first.</summary>
    public SceneObject? Selected
    {
        get;
        set
        {
            if (field == value)
                return;
            var before = field;
            field = value;
            Execute(before, PointerKind.Deselect, pointer);
            Execute(value, PointerKind.Select, pointer);
        }
    }

    /// <summary>Returns all clickable objects at a point of the window, the topmost first.</summary>
    public List<SceneObject> RaycastAll(Vector2 at) => [.. run.Scene.Cameras
        .Where(static camera => camera.IsActive && camera.CanPick)
        .OrderByDescending(static camera => camera.Depth)
        .SelectMany(camera => Raycast(camera, at, camera.CullingMask))];

    /// <summary>Returns the clickable objects of some layers at a point of the window, the topmost first.</summary>
    public IEnumerable<SceneObject> Raycast(Camera camera, Vector2 at, int layerMask)
    {
        var point = camera.ScreenToWorld(at);
        // The newest object is drawn last, so it is on top.
        return areas.Where(area => area.IsActive && (layerMask >> area.Object.Layer & 1) != 0 && area.Contains(point))
            .Select(static area => area.Object)
            .Reverse()
            .OrderByDescending(static item => item.Get<Renderer>()?.SortingOrder ?? 0)
            .ThenBy(static item => item.Position.Z);
    }

    /// <summary>Sends an event to the components of an object. Returns true if one of them handles it.</summary>
    public static bool Execute(SceneObject? target, PointerKind kind, PointerEvent pointer)
    {
        if (target is not { ActiveInHierarchy: true })
            return false;
        var handled = false;
        foreach (var component in target.Components.ToArray())
        {
            if (component is not IPointerHandler handler || !component.IsActive || !handler.Handles(kind))
                continue;
            handled = true;
            component.Run.Guard(() => handler.OnPointer(kind, pointer), component.GetType().Name);
        }
        return handled;
    }

    /// <summary>Returns the object or its closest ancestor that handles this kind of event.</summary>
    public static SceneObject? FindHandler(SceneObject? from, PointerKind kind)
    {
        for (var item = from; item != null; item = item.Parent)
        {
            if (item.Components.Any(component => component.IsActive && component is IPointerHandler handler && handler.Handles(kind)))
                return item;
        }
        return null;
    }

    internal void Pointer(InputEvent input)
    {
        pointer.Delta = input.At - pointer.Position;
        pointer.Position = input.At;
        pointer.Wheel = input.Wheel;
        isSeen = true;
        Hover(Nearest(input.At));
        switch (input.Kind)
        {
            case InputKind.PointerDown:
                Press(input.Clicks);
                break;
            case InputKind.PointerMove:
                Move();
                break;
            case InputKind.PointerUp:
                Release(isClick: !dragging);
                break;
            case InputKind.Wheel:
                Execute(FindHandler(pointer.Current, PointerKind.Scroll), PointerKind.Scroll, pointer);
                break;
        }
    }

    /// <summary>Releases the pointer without a click, for example when input is disabled.</summary>
    internal void Cancel() => Release(isClick: false);

    internal void Add(BoxCollider area) => areas.Add(area);

    internal void Remove(BoxCollider area) => areas.Remove(area);

    internal void Update()
    {
        if (Selected is not { IsAlive: true })
            return;
        Execute(Selected, PointerKind.UpdateSelected, pointer);
        if (run.Input.WentDown(Key.Enter))
            Execute(Selected, PointerKind.Submit, pointer);
    }

    /// <summary>Updates the object under the pointer after objects have moved.</summary>
    internal void FollowChanges()
    {
        if (isSeen && run.Input.Enabled && areas.Count > 0)
            Hover(Nearest(run.Input.Pointer));
    }

    /// <summary>Returns the object under the pointer, or null if the UI covers it.</summary>
    private SceneObject? Nearest(Vector2 at) =>
        run.UI.HitTest(run.UI.FromWindow(at)) == null ? RaycastAll(at).FirstOrDefault() : null;

    private void Hover(SceneObject? now)
    {
        var before = pointer.Current;
        if (now == before)
            return;
        Cross(before, now, PointerKind.Exit);
        pointer.Current = now;
        Cross(now, before, PointerKind.Enter);
    }

    /// <summary>Sends no event if the pointer moves between two parts of the same object.</summary>
    private void Cross(SceneObject? item, SceneObject? other, PointerKind kind)
    {
        var handler = FindHandler(item, kind);
        if (handler != FindHandler(other, kind))
            Execute(handler, kind, pointer);
    }

    private void Press(int clicks)
    {
        pointer.PressPosition = pointer.Position;
        pointer.ClickCount = clicks;
        pointer.RawPress = pointer.Current;
        pointer.Press = FindHandler(pointer.Current, PointerKind.Down) ?? FindHandler(pointer.Current, PointerKind.Click);
        pointer.Drag = FindHandler(pointer.Current, PointerKind.Drag);
        dragging = false;
        Execute(pointer.Press, PointerKind.Down, pointer);
        Execute(pointer.Drag, PointerKind.PotentialDrag, pointer);
    }

    private void Move()
    {
        if (pointer.Drag == null)
            return;
        if (!dragging && Vector2.Distance(pointer.Position, pointer.PressPosition) >= DragDistance)
        {
            dragging = true;
            Execute(pointer.Drag, PointerKind.BeginDrag, pointer);
        }
        if (dragging)
            Execute(pointer.Drag, PointerKind.Drag, pointer);
    }

    private void Release(bool isClick)
    {
        // A handler may disable input, which calls this method again.
        if (releasing)
            return;
        releasing = true;
        Execute(pointer.Press, PointerKind.Up, pointer);
        if (pointer.Press != null && isClick && run.Input.Enabled && FindHandler(pointer.Current, PointerKind.Click) == FindHandler(pointer.RawPress, PointerKind.Click))
            Execute(FindHandler(pointer.Current, PointerKind.Click), PointerKind.Click, pointer);
        if (dragging)
        {
            Execute(FindHandler(pointer.Current, PointerKind.Drop), PointerKind.Drop, pointer);
            Execute(pointer.Drag, PointerKind.EndDrag, pointer);
        }
        pointer.Press = pointer.RawPress = pointer.Drag = null;
        dragging = releasing = false;
    }
}
