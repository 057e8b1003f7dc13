/*
 * Writes one line per frame to a tab-separated file for five seconds, then the totals of the
 * samplers. StartCapture creates a persistent object with a view, whose routine counts down, opens
 * the file, waits, adds the totals, closes the file and finally destroys the object. The routine
 * and OnLateUpdate share the writer: frames are recorded only while it is set.
 */
namespace Quillmoor;

/// <summary>Saves the frame times of five seconds in a file. Shows a countdown before and during the recording.</summary>
public static class ProfilerSaver
{
    private const string ObjectName = "[ProfilerOfflineDostorer]";

    /// <summary>The file of the current recording.</summary>
    public static string? File => Now?.File;

    /// <summary>
    /// A view that is no longer alive counts as none, so it does not block a new recording.
    /// </summary>
    private static ProfilerSaverView? Now => GameRun.Current.FindSingle<ProfilerSaverView>() is { IsAlive: true } view ? view : null;

    /// <summary>Starts a recording unless one is running.</summary>
    public static void StartCapture()
    {
        if (Now == null)
            new SceneObject(ObjectName) { IsPersistent = true }.Add<ProfilerSaverView>();
    }
}

internal sealed class ProfilerSaverView : Component
{
    private const int Seconds = 5;
    private const double ShownAfter = 10;
    private ConsolePlate label = null!;
    private StreamWriter? writer;

    public string? File { get; private set; }

    protected override void OnWake()
    {
        // Lets ProfilerSaver find this view; OnDestroy removes the entry again.
        Run.SetSingle(this);
        label = new ConsolePlate(50) { Position = new Vector2(20, Run.UI.Height - 360) };
    }

    protected override void OnStart() => StartRoutine(Capture());

    /// <summary>
    /// The order of the values has to match the header that Capture writes. Seconds are multiplied
    /// by 1000 to give milliseconds.
    /// </summary>
    protected override void OnLateUpdate() =>
        writer?.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{Run.Clock.Frame}\t{Run.Clock.FrameTime * 1000:0.000}\t{Run.Clock.UnscaledDelta * 1000:0.000}\t{MemoryFacts.HeapUsed}"));

    protected override void OnDestroy()
    {
        // Closes the file if the object is destroyed during a recording.
        writer?.Dispose();
        label.Dispose();
        Run.SetSingle<ProfilerSaverView>(null);
    }

    private IEnumerator Capture()
    {
        for (var left = Seconds; left > 0; left--)
        {
            label.Show($"{left}s后开始保存Profiler日志", ConsolePalette.Accent);
            yield return WaitCache.Delay1s;
        }
        var now = TimeZoneInfo.ConvertTime(Run.Clock.UtcNow, Run.Clock.Zone).ToString("yyyyMMddhhmmss", CultureInfo.InvariantCulture);
        File = $"{PathUtil.GetPersistentPath()}Profiler/ProfilerDostorer_{now}.log";
        // StreamWriter does not create missing folders, so this has to come first.
        Directory.CreateDirectory(Path.GetDirectoryName(File)!);
        writer = new StreamWriter(File);
        writer.WriteLine("frame\tms\tms since the last\tmanaged bytes");
        ProfilerUtil.Enabled = true;
        for (var left = Seconds; left > 0; left--)
        {
            label.Show($"{left}s后结束保存Profiler日志", SKColors.Red);
            yield return WaitCache.Delay1s;
        }
        foreach (var (name, sampler) in ProfilerUtil.Samplers)
            writer.WriteLine(FormattableString.Invariant($"{name}\t{sampler.Count} times\t{sampler.Seconds * 1000:0.000} ms"));
        writer.Dispose();
        // Stops OnLateUpdate from writing to the closed file while the final message is shown.
        writer = null;
        label.Show("保存完毕:" + File, SKColors.White);
        // The view stays alive during this wait, so StartCapture does nothing until it has ended.
        yield return new WaitSeconds(ShownAfter);
        Object.Destroy();
    }
}
