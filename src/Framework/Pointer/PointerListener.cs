namespace Quillmoor;

/// <summary>Base class of components that report pointer events of a world object. Add handlers with `+=`.</summary>
public abstract class PointerListener(params PointerKind[] kinds) : Component, IPointerHandler
{
    private readonly Action<PointerEvent>?[] slots = new Action<PointerEvent>?[Enum.GetValues<PointerKind>().Length];
    private BoxCollider? boxCollider;

    public ref Action<PointerEvent>? OnClickDown => ref Slot(PointerKind.Down);

    public ref Action<PointerEvent>? OnClickUp => ref Slot(PointerKind.Up);

    public ref Action<PointerEvent>? OnClick => ref Slot(PointerKind.Click);

    /// <summary>Returns the listener of an object and creates it if needed. With `addCollider`, the object also gets a collider.</summary>
    public static T GetForm2D<T>(SceneObject item, bool addCollider) where T : PointerListener, new()
    {
        if (addCollider)
            item.GetOrAdd<BoxCollider>();
        return item.GetOrAdd<T>();
    }

    /// <summary>Returns the collider of this listener. The object may have others.</summary>
    public BoxCollider GetBoxCollider2D() => boxCollider ??= Object.Add<BoxCollider>();

    public bool Handles(PointerKind kind) => kinds.Contains(kind);

    public virtual void OnPointer(PointerKind kind, PointerEvent pointer) => Slot(kind)?.Invoke(pointer);

    public virtual void ClearAllEvent() => Array.Clear(slots);

    protected ref Action<PointerEvent>? Slot(PointerKind kind) => ref slots[(int)kind];

    protected override void OnDestroy() => ClearAllEvent();
}
