using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>A window and the surface on which its picture is drawn.</summary>
internal abstract unsafe class WindowCanvas(SDL_Window* window) : IDisposable
{
    private const SDL_WindowFlags Flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
    private SKSurface? surface;
    private SKSurface? rough;
    private SKSizeI size;
    private float roughDetail;
    private bool isRough;

    public SDL_Window* Window => window;

    /// <summary>Opens a window that is drawn by OpenGL, or from memory where there is none; null without any.</summary>
    public static WindowCanvas? Open(string title, SKSizeI size)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        var window = SDL_CreateWindow(title, size.Width, size.Height, Flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (window != null)
        {
            if (GLWindowCanvas.TryCreate(window) is { } drawing)
                return drawing;
            SDL_DestroyWindow(window);
        }
        window = SDL_CreateWindow(title, size.Width, size.Height, Flags);
        return window == null ? null : new MemoryWindowCanvas(window);
    }

    /// <summary>A canvas of the window's size in pixels. With less detail fewer of them are drawn.</summary>
    public SKCanvas Begin(SKSizeI wanted, float detail)
    {
        if (surface == null || size != wanted)
        {
            surface?.Dispose();
            rough?.Dispose();
            (surface, rough) = (CreateSurface(wanted) ?? throw new InvalidOperationException($"No drawing surface of {wanted.Width} x {wanted.Height}."), null);
            size = wanted;
        }
        isRough = detail < 1;
        if (!isRough)
            return surface.Canvas;
        if (rough == null || roughDetail != detail)
        {
            rough?.Dispose();
            roughDetail = detail;
            rough = CreateLayer(new SKImageInfo(Math.Max(1, (int)(wanted.Width * detail)), Math.Max(1, (int)(wanted.Height * detail))));
            rough.Canvas.Scale(detail);
        }
        return rough.Canvas;
    }

    /// <summary>Shows what was drawn.</summary>
    public void End()
    {
        if (isRough)
        {
            using var image = rough!.Snapshot();
            surface!.Canvas.DrawImage(image, new SKRect(0, 0, size.Width, size.Height), Texture.Smooth);
        }
        Present();
    }

    public void Dispose()
    {
        rough?.Dispose();
        surface?.Dispose();
        Release();
        SDL_DestroyWindow(window);
    }

    protected abstract void Present();

    protected abstract void Release();

    protected abstract SKSurface? CreateSurface(SKSizeI size);

    protected abstract SKSurface CreateLayer(SKImageInfo info);
}

/// <summary>Draws by OpenGL.</summary>
internal sealed unsafe partial class GLWindowCanvas : WindowCanvas
{
    private const uint Rgba8 = 0x8058;
    private const int TrimThreshold = -1;
    private const int MapThreshold = -3;
    private const int KeptMemory = 128 << 20;
    private const int LargestKeptBlock = 32 << 20;
    private const int KeptPictures = 48 << 20;
    private readonly SDL_GLContextState* context;
    private readonly GRContext skia;
    private GRBackendRenderTarget? target;

    private GLWindowCanvas(SDL_Window* window, SDL_GLContextState* context, GRContext skia) : base(window)
    {
        this.context = context;
        this.skia = skia;
    }

    /// <summary>Null when the machine has no OpenGL that Skia can use.</summary>
    public static GLWindowCanvas? TryCreate(SDL_Window* window)
    {
        KeepFreedMemory();
        var context = SDL_GL_CreateContext(window);
        if (context == null)
            return null;
        SDL_GL_SetSwapInterval(0);
        using var calls = GRGlInterface.Create();
        if (calls != null && GRContext.CreateGl(calls) is { } skia)
        {
            skia.SetResourceCacheLimit(KeptPictures);
            return new GLWindowCanvas(window, context, skia);
        }
        SDL_GL_DestroyContext(context);
        return null;
    }

    /// <summary>
    /// OpenGL without a graphics card takes new memory for each frame. Giving it back to the system in between made frames four times slower.
    /// </summary>
    private static void KeepFreedMemory()
    {
        try
        {
            if (!OperatingSystem.IsLinux())
                return;
            _ = SetMemoryOption(TrimThreshold, KeptMemory);
            _ = SetMemoryOption(MapThreshold, LargestKeptBlock);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries have no such option.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetMemoryOption(int option, int value);

    protected override void Present()
    {
        skia.Flush();
        SDL_GL_SwapWindow(Window);
    }

    protected override void Release()
    {
        target?.Dispose();
        skia.Dispose();
        SDL_GL_DestroyContext(context);
    }

    protected override SKSurface? CreateSurface(SKSizeI size)
    {
        target?.Dispose();
        target = new GRBackendRenderTarget(size.Width, size.Height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        return SKSurface.Create(skia, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }

    protected override SKSurface CreateLayer(SKImageInfo info) => SKSurface.Create(skia, budgeted: true, info);
}

/// <summary>Draws into memory and shows it as one texture, for machines without OpenGL.</summary>
internal sealed unsafe class MemoryWindowCanvas(SDL_Window* window) : WindowCanvas(window)
{
    private readonly SDL_Renderer* renderer = SDL_CreateRenderer(window, (Utf8String)null);
    private SDL_Texture* texture;
    private SKBitmap? pixels;

    protected override void Present()
    {
        SDL_UpdateTexture(texture, null, pixels!.GetPixels(), pixels.RowBytes);
        SDL_RenderTexture(renderer, texture, null, null);
        SDL_RenderPresent(renderer);
    }

    protected override void Release()
    {
        pixels?.Dispose();
        SDL_DestroyRenderer(renderer);
    }

    protected override SKSurface? CreateSurface(SKSizeI size)
    {
        if (texture != null)
            SDL_DestroyTexture(texture);
        texture = SDL_CreateTexture(renderer, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888, SDL_TextureAccess.SDL_TEXTUREACCESS_STREAMING, size.Width, size.Height);
        pixels?.Dispose();
        pixels = new SKBitmap(new SKImageInfo(size.Width, size.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        return SKSurface.Create(pixels.Info, pixels.GetPixels(), pixels.RowBytes);
    }

    protected override SKSurface CreateLayer(SKImageInfo info) => SKSurface.Create(info);
}
