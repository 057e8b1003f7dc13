namespace Quillmoor.Engine;

/// <summary>A touch or a click on its way up from the object that was hit.</summary>
public sealed class UIEvent
{
    /// <summary>The longest time between the two clicks of a double click.</summary>
    public const double DoubleClickSeconds = 0.5;

    public required UIObject Target { get; init; }

    /// <summary>The object whose handler runs now.</summary>
    public UIObject Sender { get; internal set; } = null!;

    /// <summary>Design pixels of the stage.</summary>
    public Vector2 Position { get; init; }

    public int ClickCount { get; init; } = 1;

    public float Wheel { get; init; }

    /// <summary>Set to keep it from the objects above.</summary>
    public bool IsStopped { get; set; }

    /// <summary>Sends all further moves and the end of this touch to the sender, wherever the pointer goes.</summary>
    public bool IsCaptured { get; set; }
}
