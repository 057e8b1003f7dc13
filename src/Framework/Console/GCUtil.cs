using System.Runtime;

namespace Quillmoor;

/// <summary>Pauses the garbage collector for measurements. It resumes automatically when 200 MB have been allocated.</summary>
public static class GCUtil
{
    private const long MaxAllocation = 200 << 20;

    public static bool IsEnabled => GCSettings.LatencyMode != GCLatencyMode.NoGCRegion;

    /// <summary>True if the garbage collector works in the background.</summary>
    public static bool IsIncremental => GCSettings.LatencyMode is not (GCLatencyMode.Batch or GCLatencyMode.NoGCRegion);

    public static void LogGCMode() => LogUtil.Log("[GCUtil]GCMode: " + Name(IsEnabled));

    public static void EnableAndCollect()
    {
        if (!IsEnabled)
            GC.EndNoGCRegion();
        GC.Collect();
    }

    public static void DisableGC()
    {
        if (IsEnabled && GC.TryStartNoGCRegion(MaxAllocation))
            CoroutineMgr.Instance.StartRoutine(LogChanges());
    }

    /// <summary>Logs when the garbage collector resumes. Checks in each frame, because there is no event for it.</summary>
    private static IEnumerator LogChanges()
    {
        LogChange();
        while (!IsEnabled)
            yield return null;
        LogChange();
    }

    private static void LogChange() => LogUtil.Log("[GCUtil]GCModeChanged: " + Name(IsEnabled));

    private static string Name(bool isEnabled) => isEnabled ? "Enabled" : "Disabled";
}
