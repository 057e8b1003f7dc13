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

/// <summary>A line of the log. Players are only told of faults.</summary>
public sealed record LogEntry(string Message, string Stack, LogKind Kind, DateTimeOffset Time, bool IsFault);

/// <summary>Takes log lines from any thread. Writing one never throws. All but plain lines carry the stack of their cause.</summary>
[StackTraceHidden]
public sealed class Logger(GameRun run)
{
    /// <summary>Readers may log too; what they log about that is only written.</summary>
    private const int MaxDepth = 2;

    [ThreadStatic] private static int depth;

    /// <summary>Raised for every line, on the thread that wrote it.</summary>
    public event Action<LogEntry>? Written;

    /// <summary>Raised for every line, on the main thread.</summary>
    public event Action<LogEntry>? WrittenOnMain;

    public bool Enabled { get; set; } = true;

    /// <summary>The least important kind that is still written.</summary>
    public LogKind Filter { get; set; } = LogKind.Log;

    /// <summary>Takes out of each line what no log may hold.</summary>
    public Func<string, string> Mask { get; set; } = static text => text;

    public void Info(string message) => Write(LogKind.Log, message);

    public void Warning(string message) => Write(LogKind.Warning, message);

    /// <summary>A warning that nobody has to look into.</summary>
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
            // A reader of the log that fails must not end what was being logged.
        }
        finally
        {
            depth--;
        }
    }

    /// <summary>A text that somebody's code makes. Where that fails, what it was about has to do, and the kind of the fault.</summary>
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

    /// <summary>Where it was thrown, and then the same of what caused it.</summary>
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
