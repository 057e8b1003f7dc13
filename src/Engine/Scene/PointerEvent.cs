namespace Quillmoor.Engine;

public enum PointerKind
{
    Enter, Exit, Down, Up, Click, PotentialDrag, BeginDrag, Drag, EndDrag, Drop, Scroll, Submit, Select, Deselect, UpdateSelected, Move, Cancel,
}

/// <summary>The state of the pointer over world objects.</summary>
public sealed class PointerEvent
{
    /// <summary>Position in pixels of the window.</summary>
    public Vector2 Position { get; set; }

    public Vector2 PressPosition { get; set; }

    public Vector2 Delta { get; set; }

    public float Wheel { get; set; }

    public int ClickCount { get; set; }

    /// <summary>The object under the pointer.</summary>
    public SceneObject? Current { get; set; }

    /// <summary>The object that handled the press.</summary>
    public SceneObject? Press { get; set; }

    /// <summary>The object under the pointer at the press, even if it did not handle it.</summary>
    public SceneObject? RawPress { get; set; }

    public SceneObject? Drag { get; set; }
}

/// <summary>A component that handles pointer events of its object.</summary>
public interface IPointerHandler
{
    bool Handles(PointerKind kind);

    void OnPointer(PointerKind kind, PointerEvent pointer);
}
