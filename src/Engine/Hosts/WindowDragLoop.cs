using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>Keeps the game running while the player moves or resizes the window. Windows and macOS block the main thread during that time.</summary>
internal sealed unsafe class WindowDragLoop : IDisposable
{
    private GCHandle frame;

    /// <summary><paramref name="runFrame"/> is called often and has to decide whether a frame is due.</summary>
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

    /// <summary>SDL calls this at once for each event. While the window is being moved or resized, it asks for new frames.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool OnEvent(nint frame, SDL_Event* e)
    {
        const int IsHeld = 1;
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == IsHeld)
            ((Action)GCHandle.FromIntPtr(frame).Target!)();
        return true;
    }
}
