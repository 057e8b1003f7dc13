using System.Text;

namespace Quillmoor;

/// <summary>Fills the placeholders of a text, with one buffer for each thread.</summary>
public static class StringFormatUtil
{
    [ThreadStatic] private static StringBuilder? buffer;

    public static string Format(string? format, params object?[]? args)
    {
        if (format == null)
            throw new ArgumentException("Format is invalid.");
        if (args == null)
            throw new ArgumentException("Args is invalid.");
        buffer ??= new StringBuilder(1024);
        return buffer.Clear().AppendFormat(CultureInfo.InvariantCulture, format, args).ToString();
    }
}
