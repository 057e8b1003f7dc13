using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>Keeps the game running while the player moves or resizes the window. Windows and macOS block the main thread during that time.</summary>
internal sealed unsafe class WindowDragLoop : IDisposable
{
    private GCHandle frame;

    /// <summary>Calls <paramref name="runFrame"/> often while the window is moved or resized. The callback decides whether a frame is due.</summary>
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

    /// <summary>Runs frames during a move or resize of the window. SDL calls this method immediately for each event.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool OnEvent(nint frame, SDL_Event* e)
    {
        const int IsHeld = 1;
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == IsHeld)
            ((Action)GCHandle.FromIntPtr(frame).Target!)();
        return true;
    }
}
