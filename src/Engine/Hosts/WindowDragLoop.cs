using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>
/// Keeps a game going while the system keeps its thread: Windows and macOS do for as long as the title bar or an edge of the window is held.
/// </summary>
internal sealed unsafe class WindowDragLoop : IDisposable
{
    private GCHandle frame;

    /// <summary>The call runs a frame, and decides whether one is due.</summary>
    public WindowDragLoop(Action runFrame)
    {
        frame = GCHandle.Alloc(runFrame);
        SDL_AddEventWatch(&OnEvent, GCHandle.ToIntPtr(frame));
    }

    public void Dispose()
    {
        SDL_RemoveEventWatch(&OnEvent, GCHandle.ToIntPtr(frame));
        frame.Free();
    }

    /// <summary>Called as soon as something happens; the window asks for new pictures while it is held.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool OnEvent(nint frame, SDL_Event* e)
    {
        const int IsHeld = 1;
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == IsHeld)
            ((Action)GCHandle.FromIntPtr(frame).Target!)();
        return true;
    }
}
