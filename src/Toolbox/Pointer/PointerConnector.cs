namespace Quillmoor;

/// <summary>Forwards the pointer events of its object to a listener on another object.</summary>
public abstract class PointerConnector<T> : Component, IPointerHandler where T : PointerListener
{
    public T? Listener { get; set; }

    public bool Handles(PointerKind kind) => Listener?.Handles(kind) ?? false;

    public void OnPointer(PointerKind kind, PointerEvent pointer) => Listener?.OnPointer(kind, pointer);
}

public sealed class ClickConnector : PointerConnector<ClickListener>;

public sealed class EventConnector : PointerConnector<EventListener>;

public sealed class DragConnector : PointerConnector<DragListener>;
