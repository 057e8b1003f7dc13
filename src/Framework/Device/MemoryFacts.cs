using System.Diagnostics;

namespace Quillmoor;

/// <summary>Memory usage of this process in bytes.</summary>
public static class MemoryFacts
{
    /// <summary>Private memory of the process.</summary>
    public static long Reserved => Read(static process => process.PrivateMemorySize64);

    /// <summary>Physical memory in use.</summary>
    public static long Allocated => Environment.WorkingSet;

    public static long Peak => Read(static process => process.PeakWorkingSet64);

    public static long HeapSize => GC.GetGCMemoryInfo().TotalCommittedBytes;

    public static long HeapUsed => GC.GetTotalMemory(forceFullCollection: false);

    private static long Read(Func<Process, long> value)
    {
        using var process = Process.GetCurrentProcess();
        return value(process);
    }
}
