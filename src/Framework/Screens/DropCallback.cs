namespace Quillmoor;

/// <summary>A callback for <see cref="UIObject.DragData"/>. It runs with the target when the object is dropped.</summary>
public sealed record DropCallback(Action<object> Callback);
