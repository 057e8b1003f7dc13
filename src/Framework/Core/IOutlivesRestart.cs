namespace Quillmoor;

/// <summary>Marks a singleton that survives a restart. All others are created again.</summary>
public interface IOutlivesRestart;
