namespace Quillmoor;

/// <summary>Texts that all have the same length, filled up with blanks, for a label that never moves.</summary>
public static class NoAllocFormatUtil
{
    private const int Length = 2048;

    /// <summary>The last text.</summary>
    public static string Current => GameRun.Current.Single<Last>().Text;

    public static string Format(string? format, params object?[]? args) => format == null || args == null
        ? ""
        : GameRun.Current.Single<Last>().Text = StringFormatUtil.Format(format, args).PadRight(Length);

    private sealed class Last
    {
        public string Text { get; set; } = new(' ', Length);
    }
}
