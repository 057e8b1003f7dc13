using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>A window and what its picture is drawn on.</summary>
internal abstract unsafe class WindowCanvas(SDL_Window* window) : IDisposable
{
    private const string OpenGL = "opengl";
    private const string Memory = "memory";
    private const SDL_WindowFlags Flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;

    public SDL_Window* Window => window;

    /// <summary>What draws, for the log.</summary>
    public abstract string Driver { get; }

    /// <summary>The interface that it draws by, with its version.</summary>
    public virtual string Interface => "";

    /// <summary>
    /// Opens a window that a graphics card draws, or the processor where there is no card; null when neither can.
    /// "opengl" asks for OpenGL even without a card, "memory" for none in any case.
    /// </summary>
    public static WindowCanvas? Open(string title, SKSizeI size, string? wanted, GraphicsCrashGuard crashGuard)
    {
        // Loading OpenGL takes time and memory, so a machine without a card does not even try.
        if (wanted == OpenGL || (wanted != Memory && GLWindowCanvas.MayHaveCard && !crashGuard.IsBlocked))
        {
            crashGuard.Begin();
            if (GLWindowCanvas.TryOpen(title, size, needsCard: wanted != OpenGL, crashGuard) is { } drawing)
                return drawing;
            crashGuard.End();
        }
        return MemoryWindowCanvas.TryOpen(title, size);
    }

    /// <summary>Where the picture has changed, when it draws only that.</summary>
    public virtual DirtyRegions? DirtyRegions => null;

    /// <summary>A canvas of the window's size in pixels. With less detail fewer of them are drawn.</summary>
    public abstract SKCanvas Begin(SKSizeI size, float detail);

    /// <summary>Shows what was drawn.</summary>
    public abstract void End();

    /// <summary>Asks that each picture stays for some refreshes of the display before the next one is shown; false when nothing will wait for them.</summary>
    public virtual bool WaitFor(int refreshes) => false;

    /// <summary>Lets go of everything that a graphics card keeps and may have lost.</summary>
    public virtual void ClearCache() { }

    public virtual void Dispose() => SDL_DestroyWindow(window);

    protected static SDL_Window* CreateWindow(string title, SKSizeI size, SDL_WindowFlags more = 0) =>
        SDL_CreateWindow(title, size.Width, size.Height, Flags | more);

    /// <summary>The pixels of a picture with less detail.</summary>
    protected static SKImageInfo Reduced(SKSizeI size, float detail) =>
        new(Math.Max(1, (int)(size.Width * detail)), Math.Max(1, (int)(size.Height * detail)));
}
