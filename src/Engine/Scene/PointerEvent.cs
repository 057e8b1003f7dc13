namespace Quillmoor.Engine;

public enum PointerKind
{
    Enter, Exit, Down, Up, Click, PotentialDrag, BeginDrag, Drag, EndDrag, Drop, Scroll, Submit, Select, Deselect, UpdateSelected, Move, Cancel,
}

/// <summary>One pointer over the world, from its press to its release.</summary>
public sealed class PointerEvent
{
    /// <summary>Pixels of the window.</summary>
    public Vector2 Position { get; set; }

    public Vector2 PressPosition { get; set; }

    public Vector2 Delta { get; set; }

    public float Wheel { get; set; }

    public int ClickCount { get; set; }

    /// <summary>What lies under the pointer now.</summary>
    public SceneObject? Current { get; set; }

    /// <summary>What took the press.</summary>
    public SceneObject? Press { get; set; }

    /// <summary>What lay under the press, whether it took it or not.</summary>
    public SceneObject? RawPress { get; set; }

    public SceneObject? Drag { get; set; }
}

/// <summary>A component that wants to know of the pointer over its object.</summary>
public interface IPointerHandler
{
    bool Handles(PointerKind kind);

    void OnPointer(PointerKind kind, PointerEvent pointer);
}
