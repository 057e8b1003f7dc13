namespace Quillmoor;

/// <summary>Formats texts of at most 50 characters. Missing arguments are 0.</summary>
public static class FormatUtil
{
    private const int MaxLength = 50;

    public static string Format(string format, params object?[] args)
    {
        var text = StringFormatUtil.Format(format, [.. args, 0, 0, 0]);
        return text.Length <= MaxLength
            ? text
            : throw new ArgumentOutOfRangeException(nameof(format), $"More than {MaxLength} characters: {text}");
    }
}
