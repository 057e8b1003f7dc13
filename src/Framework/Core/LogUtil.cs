/*
 * Filters messages by kind, turns them into text and hands them to the log of the running game.
 * Apart from LogNotice, the logging methods end in Write, which asks IsLogged first and then
 * builds the text with TextOf and Fill. The switch and the serializer sit in LogGate, which
 * survives a restart, so the values given to EnableLog carry over.
 */
using System.Diagnostics;

namespace Quillmoor;

/// <summary>Writes to the log. Never throws, and can be called from any thread.</summary>
[StackTraceHidden]
public static class LogUtil
{
    /// <summary>True if informational messages are logged. Warnings and errors always are.</summary>
    public static bool IsEnableLog => Gate.IsOpen;

    private static LogGate Gate => GameRun.Current.Single<LogGate>();

    public static void EnableLog(bool isEnableLog, Func<object?, string> serializeFunc)
    {
        Gate.IsOpen = isEnableLog;
        Gate.Serialize = serializeFunc;
        GameRun.Current.Log.Mask = PrivateTexts.Mask;
    }

    public static void Log(object? message) => Write(LogKind.Log, message);

    public static void LogFormat(string format, params object?[] args) => Write(LogKind.Log, format, args);

    public static void LogWarning(object? message) => Write(LogKind.Warning, message);

    public static void LogWarningFormat(string format, params object?[] args) => Write(LogKind.Warning, format, args);

    /// <summary>Logs a warning that needs no attention. It does not appear in the fault file.</summary>
    public static void LogNotice(string message)
    {
        if (IsLogged(LogKind.Warning))
            GameRun.Current.Log.Notice(message);
    }

    public static void LogError(object? message) => Write(LogKind.Error, message);

    public static void LogErrorFormat(string format, params object?[] args) => Write(LogKind.Error, format, args);

    public static void LogObject(string prefix, object? value)
    {
        if (!IsLogged(LogKind.Log))
            return;
        // The text goes in as an argument, so braces in serialized JSON are not read as
        // placeholders.
        LogFormat("{0}\n{1}", prefix, Logger.TextOf(() => Gate.Serialize(value), TextOf(value)));
    }

    private static void Write(LogKind kind, object? message, object?[]? args = null)
    {
        if (!IsLogged(kind))
            return;
        // LogErrorFormat passes its format string, so only LogError takes this branch. An
        // exception given to LogWarning is logged as plain text.
        if (kind == LogKind.Error && message is Exception e)
            GameRun.Current.Log.Exception(e);
        else
            GameRun.Current.Log.Write(kind, Fill(TextOf(message), args));
    }

    /// <summary>
    /// IsRunning comes first, because IsEnableLog reads GameRun.Current. With the gate closed, Log
    /// gives false while Warning and Error give true.
    /// </summary>
    private static bool IsLogged(LogKind kind) => GameRun.IsRunning && (kind != LogKind.Log || IsEnableLog);

    /// <summary>
    /// Null args mark a plain message, whose braces stay as they are. An empty array still goes
    /// through string.Format, which turns "{{" into "{".
    /// </summary>
    private static string Fill(string format, object?[]? args) =>
        args == null ? format : Logger.TextOf(() => string.Format(CultureInfo.InvariantCulture, format, args), format);

    private static string TextOf(object? message) => message == null ? "Null" : Logger.TextOf(message.ToString, message.GetType().Name);

    private sealed class LogGate : IOutlivesRestart
    {
        public bool IsOpen { get; set; } = true;

        public Func<object?, string> Serialize { get; set; } = static value => value?.ToString() ?? "";
    }
}
