using System.Diagnostics;

namespace Quillmoor;

/// <summary>Every log line of the game goes through here. Logging never throws, from any thread.</summary>
[StackTraceHidden]
public static class LogUtil
{
    /// <summary>Lets the informational lines through; warnings and errors always pass.</summary>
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

    public static void LogError(object? message) => Write(LogKind.Error, message);

    public static void LogErrorFormat(string format, params object?[] args) => Write(LogKind.Error, format, args);

    public static void LogObject(string prefix, object? value)
    {
        if (!IsLogged(LogKind.Log))
            return;
        string text;
        try
        {
            text = Gate.Serialize(value);
        }
        catch (Exception e)
        {
            text = $"{value} ({e.Message})";
        }
        LogFormat("{0}\n{1}", prefix, text);
    }

    private static void Write(LogKind kind, object? message, object?[]? args = null)
    {
        if (!IsLogged(kind))
            return;
        if (message is Exception e)
            GameRun.Current.Log.Exception(e);
        else
            GameRun.Current.Log.Write(kind, Fill(TextOf(message), args));
    }

    private static bool IsLogged(LogKind kind) => GameRun.IsRunning && (kind != LogKind.Log || IsEnableLog);

    private static string Fill(string format, object?[]? args)
    {
        if (args == null)
            return format;
        try
        {
            return string.Format(CultureInfo.InvariantCulture, format, args);
        }
        catch (FormatException)
        {
            return format;
        }
        catch (Exception e)
        {
            return $"{format} ({e.GetType().Name})";
        }
    }

    private static string TextOf(object? message)
    {
        try
        {
            return message?.ToString() ?? "Null";
        }
        catch (Exception e)
        {
            return $"{message!.GetType().Name} ({e.GetType().Name})";
        }
    }

    private sealed class LogGate : IOutlivesRestart
    {
        public bool IsOpen { get; set; } = true;

        public Func<object?, string> Serialize { get; set; } = static value => value?.ToString() ?? "";
    }
}
