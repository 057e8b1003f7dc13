namespace Quillmoor;

/// <summary>A log line in the console.</summary>
public readonly record struct LogNode(DateTimeOffset LogTime, long LogFrameCount, LogKind LogType, string LogMessage, string StackTrace);

/// <summary>Keeps the last <see cref="MaxLine"/> log lines.</summary>
public sealed class ConsoleLog : IOutlivesRestart
{
    private readonly int[] counts = new int[(int)LogKind.Exception + 1];
    private readonly List<LogNode> lines = [];
    private GameRun? run;

    public int Count => lines.Count;

    /// <summary>The number of lines that have been removed. Also the number of the first line that is kept.</summary>
    public long RemovedCount { get; private set; }

    /// <summary>Version number that increases with each change.</summary>
    public int Version { get; private set; }

    /// <summary>The maximum number of lines. A lower value takes effect with the next line.</summary>
    public int MaxLine { get; set; } = 100;

    public LogNode this[int index] => lines[index];

    /// <summary>Returns the number of lines of a kind. Assertions count as errors.</summary>
    public int CountOf(LogKind kind) => counts[(int)kind];

    /// <summary>The most serious kind of all lines.</summary>
    public LogKind Worst =>
        CountOf(LogKind.Exception) > 0 ? LogKind.Exception
        : CountOf(LogKind.Error) > 0 ? LogKind.Error
        : CountOf(LogKind.Warning) > 0 ? LogKind.Warning
        : LogKind.Log;

    /// <summary>Starts recording the log.</summary>
    public void Listen()
    {
        if (run != null)
            return;
        run = GameRun.Current;
        run.Log.WrittenOnMain += Add;
    }

    public void Clear()
    {
        RemovedCount += Count;
        lines.Clear();
        Array.Clear(counts);
        Version++;
    }

    /// <summary>Fills a list with the last lines, in the order in which they were logged.</summary>
    public void GetRecentLogs(List<LogNode>? results, int count = int.MaxValue)
    {
        if (results == null || count <= 0)
        {
            LogUtil.LogError(results == null ? "Results is invalid." : "Count is invalid.");
            return;
        }
        results.Clear();
        results.AddRange(lines.TakeLast(count));
    }

    private void Add(LogEntry entry)
    {
        var kind = entry.Kind == LogKind.Assert ? LogKind.Error : entry.Kind;
        lines.Add(new LogNode(entry.Time, run!.Clock.Frame, kind, entry.Message, entry.Stack));
        counts[(int)kind]++;
        var surplus = Math.Max(0, Count - Math.Max(0, MaxLine));
        foreach (var old in lines.Take(surplus))
            counts[(int)old.LogType]--;
        lines.RemoveRange(0, surplus);
        RemovedCount += surplus;
        Version++;
    }
}
