using System.Runtime.InteropServices;
using System.Text;

namespace Quillmoor.Desktop;

/// <summary>Where the game was started by hand or by a script, if it was.</summary>
internal static partial class Terminal
{
    private const uint ParentProcess = uint.MaxValue;

    /// <summary>Whether there is a terminal. On Windows the game opens none of its own, but joins the one that it was started from.</summary>
    public static bool Join()
    {
        if (OperatingSystem.IsWindows())
            return AttachConsole(ParentProcess);
        try
        {
            // Every program has this file, but only one below a terminal can open it.
            using var terminal = File.OpenRead("/dev/tty");
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>In UTF-8, whatever the system's console thinks of it.</summary>
    public static void Write(string text, bool isError = false)
    {
        using var writer = new StreamWriter(isError ? Console.OpenStandardError() : Console.OpenStandardOutput(), new UTF8Encoding(encoderShouldEmitUTF8Identifier: false));
        writer.Write(text + "\n");
    }

    [LibraryImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(uint process);
}
