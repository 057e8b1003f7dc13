namespace Quillmoor;

/// <summary>Reports all pointer events.</summary>
public sealed class EventListener() : DragListener(
    PointerKind.Enter, PointerKind.Exit, PointerKind.Scroll, PointerKind.Submit, PointerKind.Select, PointerKind.Deselect)
{
    public ref Action<PointerEvent>? OnPointerEnter => ref Slot(PointerKind.Enter);

    public ref Action<PointerEvent>? OnPointerExit => ref Slot(PointerKind.Exit);

    public ref Action<PointerEvent>? OnScroll => ref Slot(PointerKind.Scroll);

    public ref Action<PointerEvent>? OnSubmit => ref Slot(PointerKind.Submit);

    public ref Action<PointerEvent>? OnSelect => ref Slot(PointerKind.Select);

    public ref Action<PointerEvent>? OnDeselect => ref Slot(PointerKind.Deselect);
}
