namespace Quillmoor.Engine;

/// <summary>Finds the objects under the pointer and tells their components.</summary>
public sealed class PointerSystem(GameRun run)
{
    private const float DragDistance = 10;
    private readonly PointerEvent pointer = new();
    private readonly List<BoxCollider> areas = [];
    private bool isSeen;
    private bool dragging;
    private bool releasing;

    /// <summary>The areas of objects that can be touched, in the order in which they were made.</summary>
    public IReadOnlyList<BoxCollider> Areas => areas;

    /// <summary>The object that the keys go to. The old one hears of a change, then the new one.</summary>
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

    /// <summary>All touchable objects at a point of the window, nearest first.</summary>
    public List<SceneObject> RaycastAll(Vector2 at) => [.. run.Scene.Cameras
        .Where(static camera => camera.IsActive && camera.CanPick)
        .OrderByDescending(static camera => camera.Depth)
        .SelectMany(camera => Raycast(camera, at, camera.CullingMask))];

    /// <summary>The objects of some layers that a camera shows at a point of the window, nearest first.</summary>
    public IEnumerable<SceneObject> Raycast(Camera camera, Vector2 at, int layerMask)
    {
        var point = camera.ScreenToWorld(at);
        // What was made last is drawn last and lies nearest.
        return areas.Where(area => area.IsActive && (layerMask >> area.Object.Layer & 1) != 0 && area.Contains(point))
            .Select(static area => area.Object)
            .Reverse()
            .OrderByDescending(static item => item.Get<Renderer>()?.SortingOrder ?? 0)
            .ThenBy(static item => item.Position.Z);
    }

    /// <summary>Runs one kind of call on an object; tells whether anything there handles it.</summary>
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

    /// <summary>The nearest object upwards that handles a kind of call.</summary>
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

    /// <summary>Ends what the pointer does without a click, as when input is switched off.</summary>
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

    /// <summary>What has moved or was covered under a resting pointer is entered and left as well.</summary>
    internal void FollowChanges()
    {
        if (isSeen && run.Input.Enabled && areas.Count > 0)
            Hover(Nearest(run.Input.Pointer));
    }

    /// <summary>What the pointer is on; the UI hides what lies behind it.</summary>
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

    /// <summary>Between two parts of one object nothing is left or entered.</summary>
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
        // Whoever hears of it may switch input off, which releases as well.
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
