namespace Quillmoor;

/// <summary>Forwards pointer events of its object to a listener on another object.</summary>
public abstract class PointerConnector<T> : Component, IPointerHandler where T : PointerListener
{
    public T? Listener { get; set; }

    public virtual bool Handles(PointerKind kind) => Listener?.Handles(kind) ?? false;

    public void OnPointer(PointerKind kind, PointerEvent pointer) => Listener?.OnPointer(kind, pointer);
}

public sealed class ClickConnector : PointerConnector<ClickListener>;

public sealed class EventConnector : PointerConnector<EventListener>
{
    public override bool Handles(PointerKind kind) => kind is not (PointerKind.PotentialDrag or PointerKind.Drop) && base.Handles(kind);
}

/// <summary>Forwards only drags, so that a click still reaches a listener of the parent.</summary>
public sealed class DragConnector : PointerConnector<DragListener>
{
    public override bool Handles(PointerKind kind) => kind is PointerKind.BeginDrag or PointerKind.Drag or PointerKind.EndDrag && base.Handles(kind);
}
