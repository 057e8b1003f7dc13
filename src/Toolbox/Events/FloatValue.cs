namespace Quillmoor;

/// <summary>A number where an object is wanted.</summary>
public readonly record struct FloatValue(float Value);
