using System.Runtime;

namespace Quillmoor;

/// <summary>Switches the garbage collector for measurements. It begins again by itself when the room it was given is used up.</summary>
public static class GCUtil
{
    private const long RoomWithout = 200 << 20;

    public static bool IsEnabled => GCSettings.LatencyMode != GCLatencyMode.NoGCRegion;

    /// <summary>Collects in the background, in pieces between the frames.</summary>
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
        if (IsEnabled && GC.TryStartNoGCRegion(RoomWithout))
            CoroutineMgr.Instance.StartRoutine(LogChanges());
    }

    /// <summary>Nobody tells when the collector begins again, so it is looked for each frame.</summary>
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
