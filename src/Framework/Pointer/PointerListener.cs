namespace Quillmoor;

/// <summary>Turns what the pointer does to an object of the world into handlers that code fills with "+=".</summary>
public abstract class PointerListener(params PointerKind[] kinds) : Component, IPointerHandler
{
    private readonly Action<PointerEvent>?[] slots = new Action<PointerEvent>?[Enum.GetValues<PointerKind>().Length];
    private BoxCollider? boxCollider;

    public ref Action<PointerEvent>? OnClickDown => ref Slot(PointerKind.Down);

    public ref Action<PointerEvent>? OnClickUp => ref Slot(PointerKind.Up);

    public ref Action<PointerEvent>? OnClick => ref Slot(PointerKind.Click);

    /// <summary>The listener of an object, with an area that can be touched when one is asked for.</summary>
    public static T GetForm2D<T>(SceneObject item, bool addCollider) where T : PointerListener, new()
    {
        if (addCollider)
            item.GetOrAdd<BoxCollider>();
        return item.GetOrAdd<T>();
    }

    /// <summary>The area that was added for this listener, beside any other of the object.</summary>
    public BoxCollider GetBoxCollider2D() => boxCollider ??= Object.Add<BoxCollider>();

    public bool Handles(PointerKind kind) => kinds.Contains(kind);

    public virtual void OnPointer(PointerKind kind, PointerEvent pointer) => Slot(kind)?.Invoke(pointer);

    public virtual void ClearAllEvent() => Array.Clear(slots);

    protected ref Action<PointerEvent>? Slot(PointerKind kind) => ref slots[(int)kind];

    protected override void OnDestroy() => ClearAllEvent();
}

/// <summary>Press, click and drag.</summary>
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

/// <summary>Everything that a pointer can do.</summary>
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
