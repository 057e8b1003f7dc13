namespace Quillmoor;

/// <summary>Commands that inspect the running program.</summary>
public static class GM_Frame
{
    [GMCommand("Log stack", "Writes the stack of this call to the log", "stack")]
    public static string LogStack()
    {
        DebugUtil.LogStackTrace();
        return "See the log";
    }

    [GMCommand("Log lines", "Sets how many lines the log page keeps. Value: the number", "lines", 1)]
    public static string SetMaxLine(string[] values)
    {
        var log = GameRun.Current.Single<ConsoleLog>();
        if (values.Select(ConvertUtil.ToInt).LastOrDefault() is > 0 and var lines)
            log.MaxLine = lines;
        return $"{log.MaxLine} lines";
    }

    [GMCommand("Frame rate line", "Shows frame rate and memory at the bottom of the screen, or hides them", "overlay")]
    public static string SwitchOverlay()
    {
        var tools = AssistDebugMgr.Instance;
        return tools.EnabledAssistAppProfiler(!tools.IsProfilerOn).Enabled ? "Shown" : "Hidden";
    }

    [GMCommand("Collector on", "Runs the garbage collector and leaves it on", "gc")]
    public static string EnableCollector()
    {
        GCUtil.EnableAndCollect();
        return ScrollableDebuggerWindow.GetByteLengthString(MemoryFacts.HeapUsed) + " in use";
    }

    [GMCommand("Collector off", "Switches the garbage collector off for the next 200 MB", "nogc")]
    public static string DisableCollector()
    {
        GCUtil.DisableGC();
        return GCUtil.IsEnabled ? "The collector is still on" : "The collector is off";
    }

    [GMCommand("Capture frames", "Records the frame times of five seconds", "capture")]
    public static string Capture()
    {
        ProfilerSaver.StartCapture();
        return "See the screen";
    }

    [GMCommand("Search error", "Opens the web pages of --set errorSearch for the latest error", "search")]
    public static string SearchError()
    {
        var lines = new List<LogNode>();
        GameRun.Current.Single<ConsoleLog>().GetRecentLogs(lines);
        if (lines.FindLast(static line => line.LogType is LogKind.Error or LogKind.Exception).LogMessage is not { } message)
            return "No error is kept";
        ErrorLookup.SearchError(message);
        return message;
    }

    [GMCommand("Crash", "Crashes the program. Value: yes", "crash", 1)]
    public static string Crash(string[] values)
    {
        if (values is [.., "yes"])
            ObjectUtil.ForceCrash();
        return "Write yes as the first value";
    }
}
