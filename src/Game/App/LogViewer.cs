namespace Quillmoor;

/// <summary>The log on the screen. It opens when somebody draws circles with the pointer, and closes at a click.</summary>
public sealed class LogViewer : Component
{
    private const int Kept = 100;
    private const int Shown = 40;
    private const int OnTop = 10000;
    private readonly Queue<LogEntry> entries = new();
    private readonly CircleGesture gesture = new();
    private UIComponent? panel;
    private UIText text = null!;

    public bool IsShown => panel is { IsDisposed: false };

    public void Show()
    {
        if (IsShown)
            return;
        var size = Run.UI.Size;
        panel = new UIComponent { Name = "LogViewer", SortingOrder = OnTop, Size = size };
        panel.AddChild(new UIGraph { Fill = new SKColor(0, 0, 0, 220), Size = size });
        text = new UIText { FontSize = 14, Position = new Vector2(12, 12), Size = size - new Vector2(24, 24) };
        panel.AddChild(text);
        panel.OnClick(Hide);
        Run.UI.AddChild(panel);
        Refresh();
    }

    public void Hide()
    {
        panel?.Dispose();
        panel = null;
    }

    protected override void OnEnable() => Run.Log.WrittenOnMain += OnWritten;

    protected override void OnDisable()
    {
        Run.Log.WrittenOnMain -= OnWritten;
        Hide();
    }

    protected override void OnUpdate()
    {
        if (!Run.Input.IsPointerDown)
            gesture.Reset();
        else if (gesture.Follow(Run.Input.Pointer) >= AssistSetting.Instance.LogViewerCircleCount)
            Show();
    }

    private void OnWritten(LogEntry entry)
    {
        if (entries.Count == Kept)
            entries.Dequeue();
        entries.Enqueue(entry);
        if (IsShown)
            Refresh();
    }

    private void Refresh() => text.SetText(string.Join('\n', entries.TakeLast(Shown).Select(static entry => entry.Message)));
}

/// <summary>Counts the circles of one pull of the pointer by how far it has turned.</summary>
internal sealed class CircleGesture
{
    private const float ShortestMove = 8;
    private Vector2? last;
    private float? heading;
    private float turned;

    public int Follow(Vector2 point)
    {
        last ??= point;
        var move = point - last.Value;
        if (move.Length() >= ShortestMove)
        {
            var now = MathF.Atan2(move.Y, move.X);
            turned += MathF.IEEERemainder(now - (heading ?? now), MathF.Tau);
            (last, heading) = (point, now);
        }
        return (int)(MathF.Abs(turned) / MathF.Tau);
    }

    public void Reset() => (last, heading, turned) = (null, null, 0);
}
