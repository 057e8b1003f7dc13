namespace Quillmoor;

/// <summary>Shows frame rate and memory at the bottom of the screen. The text turns red after the first error.</summary>
public sealed class AssistAppProfilerMB : Component
{
    private const float OffsetX = 50;
    private const float OffsetY = 10;
    private const float Letters = 20;
    private const double RefreshInterval = 1;
    private ConsolePlate? line;
    private double timer;
    private volatile bool hasFailed;

    /// <summary>If true, errors in the log turn the text red.</summary>
    public bool AllowDebugging { get; set; } = true;

    public string Text { get; private set; } = "";

    public void StopListening()
    {
        if (AllowDebugging)
            Run.Log.Written -= OnLogMessage;
    }

    protected override void OnStart()
    {
        if (AllowDebugging)
            Run.Log.Written += OnLogMessage;
    }

    protected override void OnUpdate()
    {
        timer += Run.Clock.Delta;
        if (timer >= RefreshInterval)
        {
            Text = $"FPS:{RuntimeUtil.GetFpsText()} 总内存{Megabytes(MemoryFacts.Reserved)}-占用{Megabytes(MemoryFacts.Allocated)}"
                + $" 堆内存{Megabytes(MemoryFacts.HeapSize)}-占用{Megabytes(MemoryFacts.HeapUsed)}";
            timer = 0;
        }
        Draw();
    }

    protected override void OnDisable()
    {
        line?.Dispose();
        line = null;
    }

    protected override void OnDestroy() => StopListening();

    private static string Megabytes(long bytes) => $"{bytes >> 20}M";

    private void Draw()
    {
        var size = MathF.Floor(Run.UI.Height / Screen.DesignHeight * Letters);
        line ??= new ConsolePlate(size);
        line.Show(Text, hasFailed ? SKColors.Red : new SKColor(0, 0xff, 0));
        line.Position = new Vector2(OffsetX, Run.UI.Height - OffsetY - size);
    }

    private void OnLogMessage(LogEntry entry) => hasFailed |= IsActive && entry.Kind is LogKind.Error or LogKind.Exception;
}
