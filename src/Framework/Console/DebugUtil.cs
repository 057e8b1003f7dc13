using System.Diagnostics;

namespace Quillmoor;

public static class DebugUtil
{
    public static void LogStackTrace() =>
        LogUtil.LogFormat("[DebugUtil]ExtractStackTrace:\n{0}\nEND", new StackTrace(1, fNeedFileInfo: true));

    /// <summary>Logs the file, the method and the line of the caller.</summary>
    public static void LogCurrentFrame()
    {
        var frame = new StackFrame(1, needFileInfo: true);
        LogUtil.LogFormat("[DebugUtil]CurrStackTrace:\n{0}\nEND",
            $"当前堆栈跟踪级别:{frame.ToString().TrimEnd()}\n文件:{frame.GetFileName()}\n方法:{frame.GetMethod()}\n" +
            $"行号:{frame.GetFileLineNumber()}\n列号:{frame.GetFileColumnNumber()}");
    }

    public static void CopyToClipboard(string text) => GameRun.Current.Host.Clipboard = text;

    /// <summary>Returns the items as a text: {1, 2, 3}.</summary>
    public static string ToText<T>(IEnumerable<T>? items) => items == null ? "null" : $"{{{string.Join(", ", items)}}}";

    /// <summary>Returns the entries as a text: {a:1, b:2}.</summary>
    public static string ToText<K, V>(IEnumerable<KeyValuePair<K, V>>? entries) =>
        ToText(entries?.Select(static entry => $"{entry.Key}:{entry.Value}"));
}
