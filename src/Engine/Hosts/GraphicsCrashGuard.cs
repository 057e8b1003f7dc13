namespace Quillmoor.Engine;

/// <summary>
/// Stops using the graphics card for a day after its driver has crashed the program at two starts in a row. A file in the home folder
/// counts the crashes. It is written before the driver is loaded and deleted after the first frames.
/// </summary>
internal sealed class GraphicsCrashGuard
{
    private const int FramesToPass = 60;
    private const int MaxCrashes = 2;
    private static readonly TimeSpan BlockTime = TimeSpan.FromDays(1);
    private readonly string file;
    private readonly int crashes;
    private int frames;
    private bool isTesting;

    public GraphicsCrashGuard(string homeFolder, DateTimeOffset now)
    {
        file = Path.Combine(homeFolder, "card.trial");
        if (File.Exists(file) && (now - File.GetLastWriteTimeUtc(file)).Duration() < BlockTime)
            crashes = (int)new FileInfo(file).Length;
        IsBlocked = crashes >= MaxCrashes;
    }

    public bool IsBlocked { get; private set; }

    /// <summary>Allows one more try. The next crash blocks the graphics card again.</summary>
    public void Unblock() => IsBlocked = false;

    /// <summary>Call this before the driver is loaded.</summary>
    public void Begin()
    {
        isTesting = true;
        // The length of the file is the number of crashes.
        Try(() => File.WriteAllText(file, new string('x', crashes + 1)));
    }

    /// <summary>Ends the test after the first frames.</summary>
    public void CountFrame()
    {
        if (++frames == FramesToPass)
            End();
    }

    /// <summary>Call this when the driver works, or when the program ends for another reason.</summary>
    public void End()
    {
        if (isTesting)
            Try(() => File.Delete(file));
        isTesting = false;
    }

    private static void Try(Action write)
    {
        try
        {
            write();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The graphics card can be used although the disk rejects writes.
        }
    }
}
