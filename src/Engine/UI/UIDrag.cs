/*
 * Remembers where the object was gripped in Begin, moves it in Move once the pointer is 10 units
 * or more from its start, and drops its data in End.
 */
namespace Quillmoor.Engine;

/// <summary>Lets the player drag an object. At the end, the object below the pointer receives the dragged data.</summary>
internal sealed class UIDrag(UIObject item)
{
    private const float Start = 10;
    private Vector2? grip;
    private Vector2 began;
    private bool isDragged;

    public void Begin(UIEvent touch)
    {
        touch.IsCaptured = true;
        (grip, began, isDragged) = (ToParent(touch) - item.Position, touch.Position, false);
    }

    public void Move(UIEvent touch)
    {
        // Once dragging has begun, the distance no longer matters, so the object can return to its
        // start.
        if (grip is not { } held || !isDragged && Vector2.Distance(began, touch.Position) < Start)
            return;
        if (!isDragged)
            item.Run.UI.TakeTouch(item);
        isDragged = true;
        item.Position = ToParent(touch) - held;
    }

    public void End(UIEvent touch)
    {
        grip = null;
        if (!isDragged)
            return;
        isDragged = false;
        var touchable = item.Touchable;
        // Otherwise the hit test could find the dragged object itself.
        item.Touchable = false;
        var below = item.Run.UI.HitTest(touch.Position);
        item.Touchable = touchable;
        below?.Drop(item.DragData);
    }

    private Vector2 ToParent(UIEvent touch) => item.Parent?.RootToLocal(touch.Position) ?? touch.Position;
}
