using System.Diagnostics;

namespace Quillmoor;

/// <summary>The memory of this program, in bytes.</summary>
public static class MemoryFacts
{
    /// <summary>What the system keeps for the program, in use or not.</summary>
    public static long Reserved => Read(static process => process.PrivateMemorySize64);

    /// <summary>What lies in the machine's memory now.</summary>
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
