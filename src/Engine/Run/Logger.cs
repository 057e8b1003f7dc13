namespace Quillmoor.Engine;

public enum LogKind
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}

public sealed record LogEntry(string Message, string Stack, LogKind Kind, DateTimeOffset Time);

/// <summary>Takes log lines from any thread. Writing one never throws.</summary>
public sealed class Logger(GameRun run)
{
    [ThreadStatic] private static bool reporting;

    /// <summary>Raised for every line, on the thread that wrote it.</summary>
    public event Action<LogEntry>? Written;

    /// <summary>Raised for every line, on the main thread.</summary>
    public event Action<LogEntry>? WrittenOnMain;

    public bool Enabled { get; set; } = true;

    /// <summary>The least important kind that is still written.</summary>
    public LogKind Filter { get; set; } = LogKind.Log;

    public void Info(string message) => Write(LogKind.Log, message);

    public void Warning(string message) => Write(LogKind.Warning, message);

    public void Error(string message) => Write(LogKind.Error, message);

    public void Exception(Exception e, string owner = "") =>
        Write(LogKind.Exception, owner.Length == 0 ? $"{e.GetType().Name}: {e.Message}" : $"[{owner}]{e.GetType().Name}: {e.Message}", e.StackTrace ?? "");

    public void Write(LogKind kind, string message, string stack = "")
    {
        if (!Enabled || (kind != LogKind.Exception && kind > Filter) || reporting)
            return;
        reporting = true;
        try
        {
            var entry = new LogEntry(message, stack, kind, run.Host.UtcNow);
            run.Host.WriteLog(entry);
            Written?.Invoke(entry);
            if (WrittenOnMain == null)
                return;
            if (run.MainThread.IsHere)
                WrittenOnMain.Invoke(entry);
            else
                run.MainThread.Post(() => WrittenOnMain?.Invoke(entry));
        }
        catch (Exception)
        {
            // A reader of the log that fails must not end what was being logged.
        }
        finally
        {
            reporting = false;
        }
    }
}
