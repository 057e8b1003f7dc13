namespace Quillmoor;

/// <summary>Settings of the log and its viewer.</summary>
public sealed class AssistSetting : Singleton<AssistSetting>, IOutlivesRestart
{
    public bool IsEnableLog { get; set; } = true;

    public bool IsUseLogViewer { get; set; } = true;

    /// <summary>The number of drawn circles that opens the log viewer.</summary>
    public int LogViewerCircleCount { get; set; } = 10;
}
