using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>Renders without a graphics card, on several threads. Only the dirty regions are drawn.</summary>
internal sealed unsafe class MemoryWindowCanvas : WindowCanvas
{
    /// <summary>Leaves one of eight cores for the program that displays the window.</summary>
    private const int MaxThreads = 7;

    private const SDL_PixelFormat Format = SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888;

    /// <summary><see cref="Format"/> with an alpha channel. The bytes are equal, because everything drawn is opaque.</summary>
    private const SDL_PixelFormat FormatWithAlpha = SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888;

    private readonly DrawingThreads threads = new(Math.Min(MaxThreads, Environment.ProcessorCount));
    private readonly SKPictureRecorder recorder = new();
    private SKBitmap? reduced;
    private PixelTiles? tilesOfReduced;
    private PixelTiles? tiles;

    /// <summary>Receives the frame if the window has another pixel format.</summary>
    private SDL_Surface* converted;

    private MemoryWindowCanvas(SDL_Window* window) : base(window) { }

    public override string Driver => "the processor";

    /// <summary>Opens a window. Returns null if it has no framebuffer in main memory.</summary>
    public static MemoryWindowCanvas? TryOpen(string title, SKSizeI size)
    {
        // X11 and Windows have a framebuffer in main memory. Without this hint SDL would emulate one with OpenGL.
        if (SDL_GetCurrentVideoDriver() is "x11" or "windows")
            SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        var window = CreateWindow(title, size);
        if (window == null || SDL_GetWindowSurface(window) != null)
            return window == null ? null : new MemoryWindowCanvas(window);
        SDL_DestroyWindow(window);
        return null;
    }

    public override DirtyRegions DirtyRegions { get; } = new();

    /// <summary>Returns a canvas that only records the drawing. <see cref="End"/> renders it on all threads.</summary>
    public override SKCanvas Begin(SKSizeI size, float detail)
    {
        // If the last frame has changed much, this one probably does too. Wake the threads before the drawing is recorded.
        if (tiles?.DrewMuch == true)
            threads.Wake();
        var info = Reduced(size, detail);
        if (reduced != null && (detail >= 1 || reduced.Info.Size != info.Size))
        {
            reduced.Dispose();
            reduced = null;
        }
        DirtyRegions.Fit(info.Size);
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
            throw new InvalidOperationException($"The window has no framebuffer: {SDL_GetError()}");
        var drawn = shown->format is Format or FormatWithAlpha ? shown : Converted(shown->w, shown->h);
        var info = new SKImageInfo(drawn->w, drawn->h, SKColorType.Bgra8888, SKAlphaType.Opaque);
        if (reduced == null)
        {
            Tiles(ref tiles, info, drawn->pixels, drawn->pitch).Draw(threads, DirtyRegions.Changed, canvas => canvas.DrawPicture(picture));
        }
        else
        {
            Tiles(ref tilesOfReduced, reduced.Info, reduced.GetPixels(), reduced.RowBytes).Draw(threads, DirtyRegions.Changed, canvas => canvas.DrawPicture(picture));
            using var image = SKImage.FromPixels(reduced.PeekPixels());
            Tiles(ref tiles, info, drawn->pixels, drawn->pitch)
                .Draw(threads, place => DirtyRegions.Changed(InReduced(place, info.Size)).IsEmpty ? SKRectI.Empty : place, canvas => canvas.DrawImage(image, info.Rect, Texture.Smooth));
        }
        DirtyRegions.End();
        Show(drawn, shown);
    }

    public override void Dispose()
    {
        threads.Dispose();
        tiles?.Dispose();
        tilesOfReduced?.Dispose();
        reduced?.Dispose();
        recorder.Dispose();
        SDL_DestroySurface(converted);
        base.Dispose();
    }

    /// <summary>Returns the previous tiles if the framebuffer is still the same.</summary>
    private static PixelTiles Tiles(ref PixelTiles? last, SKImageInfo info, nint pixels, int rowBytes)
    {
        if (last != null && last.Cover(info, pixels, rowBytes))
            return last;
        last?.Dispose();
        last = null;
        return last = new PixelTiles(info, pixels, rowBytes);
    }

    /// <summary>
    /// Returns the pixels of the reduced image that are visible in an area of the window, including neighbours that are blended with its edges.
    /// </summary>
    private SKRectI InReduced(SKRectI place, SKSizeI window)
    {
        var (x, y) = ((float)reduced!.Width / window.Width, (float)reduced.Height / window.Height);
        var area = SKRectI.Ceiling(new SKRect(place.Left * x - 1, place.Top * y - 1, place.Right * x + 1, place.Bottom * y + 1), outwards: true);
        return SKRectI.Intersect(area, reduced.Info.Rect);
    }

    private void Show(SDL_Surface* drawn, SDL_Surface* shown)
    {
        if (tiles!.DrawnCount == 0)
            return;
        if (drawn != shown)
            SDL_BlitSurface(drawn, null, shown, null);
        if (tiles.DrewAll)
        {
            SDL_UpdateWindowSurface(Window);
            return;
        }
        var areas = stackalloc SDL_Rect[tiles.DrawnCount];
        for (var i = 0; i < tiles.DrawnCount; i++)
        {
            var place = tiles.Drawn(i);
            areas[i] = new SDL_Rect { x = place.Left, y = place.Top, w = place.Width, h = place.Height };
        }
        SDL_UpdateWindowSurfaceRects(Window, areas, tiles.DrawnCount);
    }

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
