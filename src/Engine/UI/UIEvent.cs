namespace Quillmoor.Engine;

/// <summary>A touch or click. It is sent to the object that was hit and then to each of its parents.</summary>
public sealed class UIEvent
{
    /// <summary>The maximum time between the two clicks of a double click.</summary>
    public const double DoubleClickSeconds = 0.5;

    public required UIObject Target { get; init; }

    /// <summary>The object whose event handler is running.</summary>
    public UIObject Sender { get; internal set; } = null!;

    /// <summary>Position on the stage, in design pixels.</summary>
    public Vector2 Position { get; init; }

    public int ClickCount { get; init; } = 1;

    public float Wheel { get; init; }

    /// <summary>If set, the event is not sent to the parents.</summary>
    public bool IsStopped { get; set; }

    /// <summary>If set, the sender receives all further events of this touch, even if the pointer leaves it.</summary>
    public bool IsCaptured { get; set; }
}
