/*
 * Replaces the window procedure of an SDL window with WindowProc, which invokes the callback on a
 * certain session end and hands every message on to the former procedure. The state is static, so
 * Watch must be called only once: a second call would overwrite the former procedure.
 */
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>Runs a callback when Windows ends the session (sign-out or shutdown). Windows may end the program as soon as the callback returns.</summary>
internal static unsafe partial class WindowsSession
{
    private const int WindowProcedure = -4;
    private const uint SessionEnds = 0x16;
    private static Action? end;
    private static nint former;

    public static void Watch(SDL_Window* window, Action onEnd)
    {
        var handle = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);
        end = onEnd;
        // The callback is stored before this swap, so WindowProc finds it from its first message
        // on.
        former = SetWindowLongPtr(handle, WindowProcedure, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&WindowProc);
    }

    [UnmanagedCallersOnly]
    private static nint WindowProc(nint window, uint message, nint isCertain, nint reason)
    {
        // Windows also sends this message with 0 when the session end was cancelled, and the
        // program then goes on.
        if (message == SessionEnds && isCertain != 0)
            end?.Invoke();
        return CallWindowProc(former, window, message, isCertain, reason);
    }

    [LibraryImport("user32", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLongPtr(nint window, int index, nint value);

    [LibraryImport("user32", EntryPoint = "CallWindowProcW")]
    private static partial nint CallWindowProc(nint procedure, nint window, uint message, nint first, nint second);
}
