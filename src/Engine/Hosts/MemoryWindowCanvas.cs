using System.Threading.Tasks;
using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>Draws into the window's own memory, a band of rows on each core, for machines without a graphics card.</summary>
internal sealed unsafe class MemoryWindowCanvas : WindowCanvas
{
    private const int MostBands = 8;
    private const SDL_PixelFormat Format = SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888;
    private static readonly int Bands = Math.Min(MostBands, Environment.ProcessorCount);
    private readonly SKPictureRecorder recorder = new();
    private SKBitmap? reduced;

    /// <summary>Drawn in place of a window that counts its colours in another way.</summary>
    private SDL_Surface* converted;

    private MemoryWindowCanvas(SDL_Window* window) : base(window) { }

    public override string Driver => "the processor";

    /// <summary>Null when the window system gives no memory to draw in.</summary>
    public static MemoryWindowCanvas? TryOpen(string title, SKSizeI size)
    {
        // These two have such memory themselves. Without the hint it would stand on OpenGL again.
        if (SDL_GetCurrentVideoDriver() is "x11" or "windows")
            SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        var window = CreateWindow(title, size);
        if (window == null || SDL_GetWindowSurface(window) != null)
            return window == null ? null : new MemoryWindowCanvas(window);
        SDL_DestroyWindow(window);
        return null;
    }

    /// <summary>The canvas only notes what is drawn, so that all bands can draw it at the same time.</summary>
    public override SKCanvas Begin(SKSizeI size, float detail)
    {
        var info = Reduced(size, detail);
        if (reduced != null && (detail >= 1 || reduced.Info.Size != info.Size))
        {
            reduced.Dispose();
            reduced = null;
        }
        var canvas = recorder.BeginRecording(info.Rect, useRTree: true);
        if (detail >= 1)
            return canvas;
        reduced ??= new SKBitmap(info);
        canvas.Scale(detail);
        return canvas;
    }

    public override void End()
    {
        using var picture = recorder.EndRecording();
        var shown = SDL_GetWindowSurface(Window);
        if (shown == null)
            throw new InvalidOperationException($"The window gives no memory: {SDL_GetError()}");
        var drawn = shown->format == Format ? shown : Converted(shown->w, shown->h);
        var info = new SKImageInfo(drawn->w, drawn->h, SKColorType.Bgra8888, SKAlphaType.Opaque);
        if (reduced == null)
        {
            DrawBands(info, drawn->pixels, drawn->pitch, canvas => canvas.DrawPicture(picture));
        }
        else
        {
            DrawBands(reduced.Info, reduced.GetPixels(), reduced.RowBytes, canvas => canvas.DrawPicture(picture));
            using var image = SKImage.FromPixels(reduced.PeekPixels());
            DrawBands(info, drawn->pixels, drawn->pitch, canvas => canvas.DrawImage(image, info.Rect, Texture.Smooth));
        }
        if (drawn != shown)
            SDL_BlitSurface(drawn, null, shown, null);
        SDL_UpdateWindowSurface(Window);
    }

    public override void Dispose()
    {
        reduced?.Dispose();
        recorder.Dispose();
        SDL_DestroySurface(converted);
        base.Dispose();
    }

    private static void DrawBands(SKImageInfo info, nint pixels, int rowBytes, Action<SKCanvas> draw) => Parallel.For(0, Bands, band =>
    {
        var (top, bottom) = (info.Height * band / Bands, info.Height * (band + 1) / Bands);
        if (top == bottom)
            return;
        using var surface = SKSurface.Create(info.WithSize(info.Width, bottom - top), pixels + top * rowBytes, rowBytes);
        surface.Canvas.Translate(0, -top);
        draw(surface.Canvas);
    });

    private SDL_Surface* Converted(int width, int height)
    {
        if (converted != null && (converted->w != width || converted->h != height))
        {
            SDL_DestroySurface(converted);
            converted = null;
        }
        return converted == null ? converted = SDL_CreateSurface(width, height, Format) : converted;
    }
}
