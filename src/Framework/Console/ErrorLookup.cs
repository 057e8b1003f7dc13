namespace Quillmoor;

/// <summary>
/// Looks an error up on the web. No page is built in: "--set jsonViewer=address" names one, "--set errorSearch=address,address" those to
/// whose end the question is put.
/// </summary>
public static class ErrorLookup
{
    private static GameRun Run => GameRun.Current;

    public static void OpenJsonViewer(object? value)
    {
        DebugUtil.CopyToClipboard(JsonUtil.ToJson(value));
        foreach (var page in Pages("jsonViewer"))
            Run.Host.OpenAddress(page);
    }

    /// <summary>What an error says may be private, so builds for players ask nobody.</summary>
    public static void SearchError(string message)
    {
        if (IChannel.IsRelease)
            return;
        foreach (var page in Pages("errorSearch"))
            Run.Host.OpenAddress(page + Uri.EscapeDataString(message));
    }

    private static string[] Pages(string setting) =>
        Run.Options.Values.GetValueOrDefault(setting, "")
            .Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
}
