namespace Quillmoor;

/// <summary>Information about the frame, the thread and the computer.</summary>
public static class RuntimeUtil
{
    private const double FrameBudget = 0.05;

    /// <summary>Maximum number of loads that a preload list starts in one frame.</summary>
    public const int PreLoadBatch = 6;

    private static GameRun Run => GameRun.Current;

    /// <summary>Returns true if the frame has taken so long that optional work should wait.</summary>
    public static bool IsFrameOverBudget() => Run.Clock.RealTime - Run.Clock.FrameStart > FrameBudget;

    public static double GetFps() => 1 / Run.Clock.SmoothDelta;

    public static string GetFpsText() => GetFps().ToString("0", CultureInfo.InvariantCulture);

    public static bool RefEquals(object? a, object? b) => ReferenceEquals(a, b);

    public static SynchronizationContext? GetSyncContext() => SynchronizationContext.Current;

    public static int GetProcessorCount() => Environment.ProcessorCount;

    public static int GetWorkerCount() => GetProcessorCount() + 1;

    public static bool IsMainThread() => Run.MainThread.IsHere;
}
