namespace Quillmoor;

/// <summary>Forwards pointer events to the first object behind that handles them. A drag stays with this object, wherever the pointer moves.</summary>
public sealed class TouchPassPenetrater : Component, IPenetrater
{
    private SceneObject? dragTarget;

    public bool Handles(PointerKind kind) => kind is PointerKind.Click or PointerKind.Down or PointerKind.Up or PointerKind.Enter
        or PointerKind.PotentialDrag or PointerKind.BeginDrag or PointerKind.Drag or PointerKind.EndDrag or PointerKind.Scroll;

    public void OnPointer(PointerKind kind, PointerEvent pointer)
    {
        switch (kind)
        {
            case PointerKind.PotentialDrag:
                dragTarget = PassToBelow(kind, pointer);
                break;
            case PointerKind.Drag or PointerKind.Scroll:
                PointerSystem.Execute(dragTarget, kind, pointer);
                break;
            case PointerKind.EndDrag:
                PointerSystem.Execute(dragTarget, kind, pointer);
                dragTarget = null;
                break;
            default:
                PassToBelow(kind, pointer);
                break;
        }
        if (kind == PointerKind.Down && Run.Input.WentDown(Key.Enter))
            PointerSystem.Execute(pointer.Current, PointerKind.Submit, pointer);
    }

    private static SceneObject? PassToBelow(PointerKind kind, PointerEvent pointer)
    {
        var self = pointer.Current ?? pointer.Drag;
        foreach (var hit in PointerUtil.RaycastAt(pointer.Position).Where(hit => hit != self))
        {
            if (PointerSystem.FindHandler(hit, kind) is { } handler)
                return handler.Get<TouchPassPenetrater>() == null && PointerSystem.Execute(handler, kind, pointer) ? handler : null;
            // A visible object blocks the objects behind it.
            if (hit.Get<Renderer>() is { IsActive: true })
                return null;
        }
        return null;
    }
}
