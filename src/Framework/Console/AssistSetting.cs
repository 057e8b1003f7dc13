namespace Quillmoor;

/// <summary>The launcher's own settings.</summary>
public sealed class AssistSetting : Singleton<AssistSetting>, IOutlivesRestart
{
    public bool IsEnableLog { get; set; } = true;

    public bool IsUseLogViewer { get; set; } = true;

    /// <summary>How many circles drawn on the screen open the log viewer.</summary>
    public int LogViewerCircleCount { get; set; } = 10;
}
