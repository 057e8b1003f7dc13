using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>A window with its renderer.</summary>
internal abstract unsafe class WindowCanvas(SDL_Window* window) : IDisposable
{
    private const string OpenGL = "opengl";
    private const string Memory = "memory";
    private const SDL_WindowFlags Flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;

    public SDL_Window* Window => window;

    /// <summary>Name of the graphics card or of the software renderer.</summary>
    public abstract string Driver { get; }

    /// <summary>Graphics API with its version.</summary>
    public virtual string Interface => "";

    /// <summary>
    /// Opens a window. Returns null if no renderer is available.
    /// <paramref name="wanted"/> can be "opengl", which is then used even without a graphics card, or "memory" for the software renderer. By default,
    /// the graphics card is used if there is one.
    /// </summary>
    public static WindowCanvas? Open(string title, SKSizeI size, string? wanted, GraphicsCrashGuard crashGuard)
    {
        // Loading OpenGL takes time and memory, so it is skipped on computers without a graphics card.
        if (wanted == OpenGL || (wanted != Memory && GLWindowCanvas.MayHaveCard && !crashGuard.IsBlocked))
        {
            crashGuard.Begin();
            if (GLWindowCanvas.TryOpen(title, size, needsCard: wanted != OpenGL, crashGuard) is { } drawing)
                return drawing;
            crashGuard.End();
        }
        return MemoryWindowCanvas.TryOpen(title, size);
    }

    /// <summary>The dirty regions, or null if the whole frame is redrawn.</summary>
    public virtual DirtyRegions? DirtyRegions => null;

    /// <summary>Returns the canvas for the next frame. If <paramref name="detail"/> is below 1, fewer pixels are rendered and then enlarged.</summary>
    public abstract SKCanvas Begin(SKSizeI size, float detail);

    /// <summary>Displays the frame.</summary>
    public abstract void End();

    /// <summary>Turns on vsync, with a number of display refreshes per frame. Returns false if it is not available.</summary>
    public virtual bool WaitFor(int refreshes) => false;

    /// <summary>Clears the graphics card's cache, whose content may be lost.</summary>
    public virtual void ClearCache() { }

    public virtual void Dispose() => SDL_DestroyWindow(window);

    protected static SDL_Window* CreateWindow(string title, SKSizeI size, SDL_WindowFlags more = 0) =>
        SDL_CreateWindow(title, size.Width, size.Height, Flags | more);

    /// <summary>Returns the size and format of a frame with less detail.</summary>
    protected static SKImageInfo Reduced(SKSizeI size, float detail) =>
        new(Math.Max(1, (int)(size.Width * detail)), Math.Max(1, (int)(size.Height * detail)));
}
