namespace Quillmoor;

/// <summary>
/// Opens web pages that help with errors. Set their addresses with "--set jsonViewer=address" and "--set errorSearch=address,address". The error
/// message is added to the end of a search address.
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

    /// <summary>Searches the web for an error message. Does nothing in a release build, because the message may contain private data.</summary>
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
