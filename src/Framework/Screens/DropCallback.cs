namespace Quillmoor;

/// <summary>What a dragged object carries (<see cref="UIObject.DragData"/>) so that it hears where it was dropped.</summary>
public sealed record DropCallback(Action<object> Callback);
