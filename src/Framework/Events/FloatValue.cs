namespace Quillmoor;

/// <summary>A number where an object is wanted.</summary>
public record struct FloatValue(float Value);
