namespace Quillmoor;

/// <summary>Reports errors to the channel and, in a debug build, writes every log line to a file.</summary>
public sealed class ConsoleMgr : BaseMgr<ConsoleMgr>
{
    private const string EndMark = "|->EndReportError";
    private readonly Lock fileLock = new();
    private ChannelDispatcher dispatcher = null!;
    private StreamWriter? received;
    private StreamWriter? unhandled;

    public static bool IsLogToFile => AppConst.Instance.LogToFile;

    public override void Init()
    {
        base.Init();
        dispatcher = ChannelDispatcher.Instance;
        if (IsLogToFile)
            GameRun.Current.Guard(OpenFiles, nameof(ConsoleMgr));
        GameRun.Current.Log.Written += OnLogReceived;
        AppDomain.CurrentDomain.UnhandledException += OnUnhandledException;
    }

    public override void Dispose()
    {
        base.Dispose();
        GameRun.Current.Log.Written -= OnLogReceived;
        AppDomain.CurrentDomain.UnhandledException -= OnUnhandledException;
        lock (fileLock)
        {
            received?.Dispose();
            unhandled?.Dispose();
            received = unhandled = null;
        }
    }

    public static string GetLevelWord(LogKind kind) => kind switch
    {
        LogKind.Error or LogKind.Exception => "ERROR",
        LogKind.Assert => "DEBUG",
        LogKind.Warning => "WARN",
        LogKind.Log => "INFO",
        _ => "",
    };

    private void OpenFiles()
    {
        PathUtil.RecreateDirectory(LocalPaths.LogFolder);
        var stamp = TimeMgr.Instance.GetNow().ToString("yyyy-MM-dd_HH.mm.ss", CultureInfo.InvariantCulture) + LocalPaths.LogFileExtension;
        received = Open(LocalPaths.ReceivedPrefix + stamp);
        unhandled = Open(LocalPaths.UnhandledPrefix + stamp);
    }

    private static StreamWriter Open(string name) =>
        new(new FileStream(LocalPaths.LogFolder + name, FileMode.Create, FileAccess.Write, FileShare.ReadWrite)) { AutoFlush = true };

    /// <summary>Runs on the thread that logs. What is logged in here is not taken up again.</summary>
    private void OnLogReceived(LogEntry entry)
    {
        var text = entry.Kind == LogKind.Log ? entry.Message : $"{entry.Message}\n{entry.Stack}";
        if (entry.Kind is LogKind.Error or LogKind.Exception)
        {
            text += EndMark;
            dispatcher.Dispatch(ChannelRawMsg.ReportError, (entry.Kind == LogKind.Error ? "ERROR: " : "EXCEPTION: ") + text);
        }
        var time = TimeZoneInfo.ConvertTime(entry.Time, dispatcher.Run.Clock.Zone);
        WriteLine(received, $"[{time:HH:mm:ss}] [{GetLevelWord(entry.Kind)}] ({entry.Kind}): {text}");
    }

    private void OnUnhandledException(object sender, UnhandledExceptionEventArgs failure)
    {
        if (failure.ExceptionObject is Exception e)
            WriteLine(unhandled, $"[ERROR] (UnresolvedException): \nExceptionMessage:{e.Message} IsTerminating:{failure.IsTerminating}\n"
                + $"ExceptionSource:{e.Source} ExceptionStackTrace:{e.StackTrace}\nException:{e}");
    }

    private void WriteLine(StreamWriter? file, string line)
    {
        if (file == null)
            return;
        lock (fileLock)
            file.WriteLine(line);
    }
}
