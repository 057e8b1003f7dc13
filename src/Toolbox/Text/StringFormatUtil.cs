using System.Text;

namespace Quillmoor;

/// <summary>Formats texts with a reused buffer, and provides a second buffer. Each thread has its own buffers.</summary>
public static class StringFormatUtil
{
    [ThreadStatic] private static StringBuilder? buffer;
    [ThreadStatic] private static StringBuilder? second;

    public static string Format(string? format, params object?[]? args)
    {
        if (format == null)
            throw new ArgumentException("Format is invalid.");
        if (args == null)
            throw new ArgumentException("Args is invalid.");
        // The buffer is set to null while it is in use, because `ToString` of an argument may call this method too.
        var text = buffer ?? new StringBuilder(1024);
        buffer = null;
        try
        {
            return text.AppendFormat(CultureInfo.InvariantCulture, format, args).ToString();
        }
        finally
        {
            buffer = text.Clear();
        }
    }

    /// <summary>Returns the second buffer, cleared. It can be used until the next call.</summary>
    public static StringBuilder GetSecond() => (second ??= new StringBuilder()).Clear();

    public static void ClearSecond() => second?.Clear();
}
