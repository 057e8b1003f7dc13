namespace Quillmoor;

/// <summary>Short texts with up to four numbers; a missing one is 0.</summary>
public static class FormatUtil
{
    private const int Longest = 50;

    public static string Format(string format, params object?[] args)
    {
        var text = StringFormatUtil.Format(format, [.. args, 0, 0, 0]);
        return text.Length <= Longest
            ? text
            : throw new ArgumentOutOfRangeException(nameof(format), $"More than {Longest} characters: {text}");
    }
}
