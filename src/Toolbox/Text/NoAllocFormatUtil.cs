namespace Quillmoor;

/// <summary>Formats texts and pads them with spaces to a length of 2048, for labels that must not change their size.</summary>
public static class NoAllocFormatUtil
{
    private const int Length = 2048;

    /// <summary>The last result of `Format`.</summary>
    public static string Current => GameRun.Current.Single<Last>().Text;

    public static string Format(string? format, params object?[]? args) => format == null || args == null
        ? ""
        : GameRun.Current.Single<Last>().Text = StringFormatUtil.Format(format, args).PadRight(Length);

    private sealed class Last
    {
        public string Text { get; set; } = new(' ', Length);
    }
}
