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
