/*
 * Listens to the game's log and to exceptions that nothing caught. Each log entry reaches
 * OnLogReceived on the thread that logged it; errors and exceptions go to the channel through the
 * dispatcher, then the entry goes to the first file. OnUnhandledException writes to the second
 * file only. Both writers stay null unless file logging is on, and WriteLine then drops the line.
 * Init must run before either handler, and Dispose detaches both before it closes the files.
 */
namespace Quillmoor;

/// <summary>Reports errors to the channel. A debug build also writes all log lines to a file.</summary>
public sealed class ConsoleMgr : BaseMgr<ConsoleMgr>
{
    private const string EndMark = "|->EndReportError";
    /// <summary>
    /// One flag per thread: it stops a thread from re-entering its own write without making other
    /// threads lose their lines.
    /// </summary>
    [ThreadStatic] private static bool isWriting;
    private readonly Lock fileLock = new();
    private ChannelDispatcher dispatcher = null!;
    private StreamWriter? received;
    private StreamWriter? unhandled;
    private bool isFailing;

    public static bool IsLogToFile => AppConst.Instance.LogToFile;

    public override void Init()
    {
        base.Init();
        // Stored before the handlers are attached, because both of them use it on whichever thread
        // calls them.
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
            // With null here, a later WriteLine returns early and a second Dispose closes nothing.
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

    /// <summary>Opens the log files. The first call empties the folder, so that it contains only files of this process.</summary>
    private void OpenFiles()
    {
        if (!GameRun.Current.Single<EmptiedFolder>().IsEmptied)
            PathUtil.RecreateDirectory(LocalPaths.LogFolder);
        // Set only after the folder was emptied, so a failure there lets the next call try again.
        GameRun.Current.Single<EmptiedFolder>().IsEmptied = true;
        var stamp = TimeMgr.Instance.GetNow().ToString("yyyy-MM-dd_HH.mm.ss", CultureInfo.InvariantCulture) + LocalPaths.LogFileExtension;
        received = Open(LocalPaths.ReceivedPrefix + stamp);
        unhandled = Open(LocalPaths.UnhandledPrefix + stamp);
    }

    /// <summary>
    /// Append keeps earlier lines if a restart within the same second yields the same name.
    /// AutoFlush passes on each line at once, so that a crash does not lose buffered ones.
    /// </summary>
    private static StreamWriter Open(string name) =>
        new(StoredFile.Create(LocalPaths.LogFolder + name, FileMode.Append)) { AutoFlush = true, NewLine = "\n" };

    /// <summary>Runs on the thread that logs. An error during the delivery of a report is not reported again, because that would never end.</summary>
    private void OnLogReceived(LogEntry entry)
    {
        var text = entry.Kind == LogKind.Log ? entry.Message : $"{entry.Message}\n{entry.Stack}";
        if (entry.Kind is LogKind.Error or LogKind.Exception)
        {
            text += EndMark;
            if (!dispatcher.IsDelivering(ChannelRawMsg.ReportError))
                dispatcher.Dispatch(ChannelRawMsg.ReportError, (entry.Kind == LogKind.Error ? "ERROR: " : "EXCEPTION: ") + text);
        }
        // Placed after the dispatch, so an error logged by the catch block below can still be
        // reported but does not start another write.
        if (isWriting)
            return;
        isWriting = true;
        try
        {
            WriteLine(received, $"[{Time(entry.Time)}] [{GetLevelWord(entry.Kind)}] ({entry.Kind}): {text}");
            isFailing = false;
        }
        catch (Exception e)
        {
            // A full disk fails for every line. Log that once.
            if (!isFailing)
                LogUtil.LogErrorFormat("[ConsoleMgr]OnLogReceivedCallback Exception:{0}\nLogType: {1} Log: {2}", e, entry.Kind, entry.Message);
            isFailing = true;
        }
        finally
        {
            isWriting = false;
        }
    }

    private void OnUnhandledException(object sender, UnhandledExceptionEventArgs failure)
    {
        if (failure.ExceptionObject is not Exception e)
            return;
        try
        {
            WriteLine(unhandled, $"[{Time(dispatcher.Run.Clock.UtcNow)}] [ERROR] (UnresolvedException): \n"
                + $"ExceptionMessage:{e.Message} IsTerminating:{failure.IsTerminating}\n"
                + $"ExceptionSource:{e.Source} ExceptionStackTrace:{e.StackTrace}\nException:{e}");
        }
        catch (Exception error)
        {
            LogUtil.LogErrorFormat("[ConsoleMgr]OnUnresolvedExceptionCallback Exception:{0}", error);
        }
    }

    /// <summary>
    /// Converts to the zone of the game's clock and drops the date: 23:30 UTC in a zone two hours
    /// ahead becomes 01:30:00.
    /// </summary>
    private string Time(DateTimeOffset time) =>
        TimeZoneInfo.ConvertTime(time, dispatcher.Run.Clock.Zone).ToString("HH:mm:ss", CultureInfo.InvariantCulture);

    private void WriteLine(StreamWriter? file, string line)
    {
        if (file == null)
            return;
        lock (fileLock)
            file.WriteLine(line);
    }

    private sealed class EmptiedFolder : IOutlivesRestart
    {
        public bool IsEmptied { get; set; }
    }
}
