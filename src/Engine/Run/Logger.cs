using System.Diagnostics;

namespace Quillmoor.Engine;

public enum LogKind
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}

/// <summary>A log entry. Players only see those with <c>IsFault</c>.</summary>
public sealed record LogEntry(string Message, string Stack, LogKind Kind, DateTimeOffset Time, bool IsFault);

/// <summary>Writes the log. Can be used from any thread and never throws. All entries except plain ones contain a stack trace.</summary>
[StackTraceHidden]
public sealed class Logger(GameRun run)
{
    /// <summary>A listener may write to the log too. Such entries are passed on only up to this depth.</summary>
    private const int MaxDepth = 2;

    [ThreadStatic] private static int depth;

    /// <summary>Raised for each entry on the thread that wrote it.</summary>
    public event Action<LogEntry>? Written;

    /// <summary>Raised for each entry on the main thread.</summary>
    public event Action<LogEntry>? WrittenOnMain;

    public bool Enabled { get; set; } = true;

    /// <summary>The least important kind that is written.</summary>
    public LogKind Filter { get; set; } = LogKind.Log;

    /// <summary>Removes secrets from each entry.</summary>
    public Func<string, string> Mask { get; set; } = static text => text;

    public void Info(string message) => Write(LogKind.Log, message);

    public void Warning(string message) => Write(LogKind.Warning, message);

    /// <summary>Writes a warning that needs no attention. It does not appear in the player's log.</summary>
    public void Notice(string message) => Write(LogKind.Warning, message, isFault: false);

    public void Error(string message) => Write(LogKind.Error, message);

    public void Exception(Exception e, string owner = "") =>
        Write(LogKind.Exception, (owner.Length == 0 ? "" : $"[{owner}]") + Describe(e), Mask(StackOf(e)));

    public void Write(LogKind kind, string message, string stack = "", bool isFault = true)
    {
        if (!Enabled || (kind != LogKind.Exception && kind > Filter))
            return;
        depth++;
        try
        {
            if (kind != LogKind.Log && stack.Length == 0)
                stack = new StackTrace(fNeedFileInfo: true).ToString();
            var entry = new LogEntry(Mask(message), stack.TrimEnd().ReplaceLineEndings("\n"), kind, run.Host.UtcNow, isFault && kind != LogKind.Log);
            run.Host.WriteLog(entry);
            if (depth <= MaxDepth)
                Tell(entry);
        }
        catch (Exception)
        {
            // A failing listener must not interrupt the code that writes to the log.
        }
        finally
        {
            depth--;
        }
    }

    /// <summary>Returns the text of <paramref name="make"/>. If it throws, returns <paramref name="about"/> and the type of the exception.</summary>
    public static string TextOf(Func<string?> make, string about)
    {
        try
        {
            return make() ?? "Null";
        }
        catch (Exception e)
        {
            return $"{about} ({e.GetType().Name})";
        }
    }

    private static string Describe(Exception e) => TextOf(() => $"{e.GetType().Name}: {e.Message}", e.GetType().Name);

    /// <summary>Returns the stack trace of an exception and of its causes.</summary>
    private static string StackOf(Exception e)
    {
        IEnumerable<Exception> causes = e is AggregateException all ? all.InnerExceptions : e.InnerException is { } cause ? [cause] : [];
        return string.Join('\n', causes.Select(static cause => $"Caused by {Describe(cause)}\n{StackOf(cause)}").Prepend(e.StackTrace ?? ""));
    }

    private void Tell(LogEntry entry)
    {
        Written?.Invoke(entry);
        if (WrittenOnMain == null)
            return;
        if (run.MainThread.IsHere)
            WrittenOnMain.Invoke(entry);
        else
            run.MainThread.Post(() => WrittenOnMain?.Invoke(entry));
    }
}
