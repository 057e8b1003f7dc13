using System.Runtime.InteropServices;
using System.Text;

namespace Quillmoor.Desktop;

/// <summary>The game opens no console on Windows. Started from one, it joins that.</summary>
internal static partial class WindowsConsole
{
    private const uint ParentProcess = uint.MaxValue;

    public static void Join()
    {
        if (OperatingSystem.IsWindows() && AttachConsole(ParentProcess))
            Console.OutputEncoding = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false);
    }

    [LibraryImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(uint process);
}
