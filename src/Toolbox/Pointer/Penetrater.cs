namespace Quillmoor;

/// <summary>Marks what only hands calls on to the objects below its own.</summary>
public interface IPenetrater : IPointerHandler;

/// <summary>Lets some calls of the pointer through to what lies below, as if its object were not there.</summary>
public abstract class Penetrater(params PointerKind[] kinds) : Component, IPenetrater
{
    /// <summary>Only the nearest object below is called, whether it does something with the call or not.</summary>
    public bool IsPenetrateOnce { get; set; } = true;

    public bool Handles(PointerKind kind) => kinds.Contains(kind);

    public void OnPointer(PointerKind kind, PointerEvent pointer)
    {
        if (kind is PointerKind.Down or PointerKind.Up or PointerKind.Click)
            PointerUtil.PassPointerEvent(pointer, kind, IsPenetrateOnce);
        else
            PointerUtil.PassDragEvent(pointer, kind, IsPenetrateOnce);
    }
}

public sealed class ClickPenetrater() : Penetrater(PointerKind.Down, PointerKind.Up, PointerKind.Click);

public sealed class DragPenetrater() : Penetrater(PointerKind.BeginDrag, PointerKind.Drag, PointerKind.EndDrag);

public sealed class EventPenetrater() : Penetrater(
    PointerKind.Down, PointerKind.Up, PointerKind.Click, PointerKind.BeginDrag, PointerKind.Drag, PointerKind.EndDrag, PointerKind.Scroll);
