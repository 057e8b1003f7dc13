namespace Quillmoor;

/// <summary>A number that can be passed as an object.</summary>
public readonly record struct FloatValue(float Value);
