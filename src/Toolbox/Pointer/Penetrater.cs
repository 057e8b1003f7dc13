namespace Quillmoor;

/// <summary>Marks components that only forward events to the objects behind them.</summary>
public interface IPenetrater : IPointerHandler;

/// <summary>Forwards some pointer events to the objects behind its own, as if its object did not exist.</summary>
public abstract class Penetrater(params PointerKind[] kinds) : Component, IPenetrater
{
    /// <summary>If true, only the nearest object gets the event, even if it does not handle it.</summary>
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
