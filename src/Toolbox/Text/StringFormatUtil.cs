using System.Text;

namespace Quillmoor;

/// <summary>Fills the placeholders of a text, and lends a second buffer; each thread has its own.</summary>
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
        // An argument's own text may come from here too, so the buffer is away as long as it is in use.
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

    /// <summary>Empty, and valid until the next call.</summary>
    public static StringBuilder GetSecond() => (second ??= new StringBuilder()).Clear();

    public static void ClearSecond() => second?.Clear();
}
