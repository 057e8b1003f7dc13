namespace Quillmoor;

/// <summary>Records the latest log lines and opens them in the console after a gesture: circles drawn with the pointer.</summary>
public sealed class LogViewer : Component
{
    private readonly CircleGesture gesture = new();

    public static bool IsShown => DebuggerConsoleMB.Debugger is { Enabled: true, ShowFullWindow: true };

    public static void Show() => AssistDebugMgr.Instance.EnabledDebuggerConsole(true).ShowLog();

    protected override void OnWake() => Run.Single<ConsoleLog>().Listen();

    protected override void OnUpdate()
    {
        if (!Run.Input.IsPointerDown)
            gesture.Reset();
        else if (gesture.Follow(Run.Input.Pointer) >= AssistSetting.Instance.LogViewerCircleCount)
            Show();
    }
}

/// <summary>Counts the circles of a drag by adding up its changes of direction.</summary>
internal sealed class CircleGesture
{
    private const float MinMove = 8;
    private Vector2? last;
    private float? heading;
    private float turned;

    public int Follow(Vector2 point)
    {
        last ??= point;
        var move = point - last.Value;
        if (move.Length() >= MinMove)
        {
            var now = MathF.Atan2(move.Y, move.X);
            turned += MathF.IEEERemainder(now - (heading ?? now), MathF.Tau);
            (last, heading) = (point, now);
        }
        return (int)(MathF.Abs(turned) / MathF.Tau);
    }

    public void Reset() => (last, heading, turned) = (null, null, 0);
}
