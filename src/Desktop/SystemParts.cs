using System.Runtime.InteropServices;

namespace Quillmoor.Desktop;

/// <summary>Checks and configures what the game needs from the operating system.</summary>
internal static unsafe class SystemParts
{
    private const int MmapThreshold = -3;
    private const int LargeBlock = 128 * 1024;
    private static readonly string[] Ciphers = ["libssl.so.3", "libssl.so.1.1", "libssl.so"];

    /// <summary>Returns a message for the player if a library is missing, otherwise null.</summary>
    public static string? Missing() =>
        !OperatingSystem.IsLinux() || Ciphers.Any(static name => NativeLibrary.TryLoad(name, out _))
            ? null
            : "Quillmoor needs OpenSSL. Install the package \"openssl\" or \"libssl3\" and start the game again.";

    /// <summary>Makes Linux reclaim the memory of large blocks as soon as they are freed. By default, glibc soon keeps them for each thread.</summary>
    public static void ReclaimLargeBlocks()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "mallopt", out var setOption))
            ((delegate* unmanaged<int, int, int>)setOption)(MmapThreshold, LargeBlock);
    }
}
