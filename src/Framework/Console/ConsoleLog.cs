namespace Quillmoor;

/// <summary>One log line as the console keeps it.</summary>
public readonly record struct LogNode(DateTimeOffset LogTime, long LogFrameCount, LogKind LogType, string LogMessage, string StackTrace);

/// <summary>The newest log lines in a ring, which grows no further once it holds <see cref="MaxLine"/>.</summary>
public sealed class ConsoleLog : IOutlivesRestart
{
    private readonly int[] counts = new int[(int)LogKind.Exception + 1];
    private LogNode[] ring = new LogNode[64];
    private int start;
    private GameRun? run;

    public int Count { get; private set; }

    /// <summary>Lines that were pushed out or cleared before the first one that is kept.</summary>
    public long Gone { get; private set; }

    /// <summary>Counts the changes.</summary>
    public int Version { get; private set; }

    /// <summary>A lower number counts from the next line on.</summary>
    public int MaxLine { get; set; } = 100;

    public LogNode this[int index] => ring[(start + index) % ring.Length];

    /// <summary>How many lines of a kind are kept; an assertion is an error.</summary>
    public int CountOf(LogKind kind) => counts[(int)kind];

    /// <summary>The worst kind that is kept.</summary>
    public LogKind Worst =>
        CountOf(LogKind.Exception) > 0 ? LogKind.Exception
        : CountOf(LogKind.Error) > 0 ? LogKind.Error
        : CountOf(LogKind.Warning) > 0 ? LogKind.Warning
        : LogKind.Log;

    /// <summary>Listens until the game ends.</summary>
    public void Listen()
    {
        if (run != null)
            return;
        run = GameRun.Current;
        run.Log.WrittenOnMain += Add;
    }

    public void Clear()
    {
        Gone += Count;
        Array.Clear(ring);
        Array.Clear(counts);
        Count = 0;
        Version++;
    }

    /// <summary>Fills a list with the newest lines, the oldest of them first; without a count with all.</summary>
    public void GetRecentLogs(List<LogNode>? results, int count = int.MaxValue)
    {
        if (results == null || count <= 0)
        {
            LogUtil.LogError(results == null ? "Results is invalid." : "Count is invalid.");
            return;
        }
        results.Clear();
        for (var i = Math.Max(0, Count - count); i < Count; i++)
            results.Add(this[i]);
    }

    private void Add(LogEntry entry)
    {
        var kind = entry.Kind == LogKind.Assert ? LogKind.Error : entry.Kind;
        if (Count == ring.Length)
            Grow();
        ring[(start + Count++) % ring.Length] = new LogNode(entry.Time, run!.Clock.Frame, kind, entry.Message, entry.Stack);
        counts[(int)kind]++;
        while (Count > Math.Max(0, MaxLine))
            DropOldest();
        Version++;
    }

    private void DropOldest()
    {
        counts[(int)ring[start].LogType]--;
        ring[start] = default;
        start = (start + 1) % ring.Length;
        Count--;
        Gone++;
    }

    private void Grow()
    {
        var larger = new LogNode[ring.Length * 2];
        for (var i = 0; i < Count; i++)
            larger[i] = this[i];
        (ring, start) = (larger, 0);
    }
}
