namespace Quillmoor;

/// <summary>Reports presses, clicks and drags.</summary>
public class DragListener(params PointerKind[] moreKinds) : PointerListener([
    PointerKind.Down, PointerKind.Up, PointerKind.Click, PointerKind.PotentialDrag, PointerKind.BeginDrag, PointerKind.Drag,
    PointerKind.EndDrag, PointerKind.Drop, PointerKind.UpdateSelected, .. moreKinds])
{
    public DragListener() : this([])
    {
    }

    public ref Action<PointerEvent>? OnInitializePotentialDrag => ref Slot(PointerKind.PotentialDrag);

    public ref Action<PointerEvent>? OnBeginDrag => ref Slot(PointerKind.BeginDrag);

    public ref Action<PointerEvent>? OnDrag => ref Slot(PointerKind.Drag);

    public ref Action<PointerEvent>? OnEndDrag => ref Slot(PointerKind.EndDrag);

    public ref Action<PointerEvent>? OnDrop => ref Slot(PointerKind.Drop);

    public ref Action<PointerEvent>? OnUpdateSelect => ref Slot(PointerKind.UpdateSelected);
}
