using System.Runtime.InteropServices;
using System.Text;

namespace Quillmoor.Desktop;

/// <summary>Prints text to the terminal from which the game was started.</summary>
internal static partial class Terminal
{
    private const uint ParentProcess = uint.MaxValue;

    /// <summary>Returns true if the game was started from a terminal. On Windows, the game connects to that terminal.</summary>
    public static bool Join()
    {
        if (OperatingSystem.IsWindows())
            return AttachConsole(ParentProcess);
        try
        {
            // This file always exists, but only a program with a terminal can open it.
            using var terminal = File.OpenRead("/dev/tty");
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Writes UTF-8, regardless of the console's encoding.</summary>
    public static void Write(string text, bool isError = false)
    {
        using var writer = new StreamWriter(isError ? Console.OpenStandardError() : Console.OpenStandardOutput(), new UTF8Encoding(encoderShouldEmitUTF8Identifier: false));
        writer.Write(text + "\n");
    }

    [LibraryImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(uint process);
}
