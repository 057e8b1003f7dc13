namespace Quillmoor;

/// <summary>The log on the screen.</summary>
public sealed class LogViewer : Component;
