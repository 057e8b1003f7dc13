using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>Renders with OpenGL.</summary>
internal sealed unsafe class GLWindowCanvas : WindowCanvas
{
    private const uint Rgba8 = 0x8058;
    private const int RendererName = 0x1F01;
    private const int VersionName = 0x1F02;
    private const long MinCacheBytes = 64 << 20;

    /// <summary>Size of the graphics cache, as a multiple of one frame. Holds moving objects, screens behind popups and the last screen.</summary>
    private const long CachedFrames = 12;

    /// <summary>Device files of graphics cards on Linux: for most cards, for one vendor's own driver, and for cards that Windows shares.</summary>
    private static readonly string[] Cards = ["/dev/dri", "/dev/nvidiactl", "/dev/dxg"];

    /// <summary>Software renderers behind OpenGL. The game is faster without them.</summary>
    private static readonly string[] SoftwareDrivers = ["llvmpipe", "softpipe", "swrast", "SwiftShader", "Software", "GDI Generic", "Basic Render"];

    private readonly SDL_GLContextState* context;
    private readonly GRContext skia;
    private readonly GraphicsCrashGuard crashGuard;
    private GRBackendRenderTarget? target;
    private SKSurface? surface, reduced;
    private SKSizeI size;
    private float detail = 1;

    private GLWindowCanvas(SDL_Window* window, SDL_GLContextState* context, GRContext skia, string driver, GraphicsCrashGuard crashGuard) : base(window)
    {
        this.context = context;
        this.skia = skia;
        this.crashGuard = crashGuard;
        Driver = driver;
        var version = Ask(VersionName);
        Interface = version.StartsWith("OpenGL", StringComparison.Ordinal) ? version : "OpenGL " + version;
        SDL_GL_SetSwapInterval(0);
    }

    /// <summary>Returns false only if there is certainly no graphics card.</summary>
    public static bool MayHaveCard => !OperatingSystem.IsLinux() || Cards.Any(Path.Exists);

    public override string Driver { get; }

    public override string Interface { get; }

    /// <summary>
    /// Returns null if OpenGL is missing or unsuitable for Skia, or if <paramref name="needsCard"/> is set and there is only a software renderer.
    /// </summary>
    public static GLWindowCanvas? TryOpen(string title, SKSizeI size, bool needsCard, GraphicsCrashGuard crashGuard)
    {
        AskForVersion();
        var window = CreateWindow(title, size, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        var context = window == null ? null : SDL_GL_CreateContext(window);
        if (context != null)
        {
            var driver = Ask(RendererName);
            if (!needsCard || !SoftwareDrivers.Any(driver.Contains))
            {
                // Skia finds the functions of X11 and Windows itself. On Wayland it needs those of the window.
                using var calls = GRGlInterface.Create() ?? GRGlInterface.Create(static name => SDL_GL_GetProcAddress(name));
                if (calls != null && GRContext.CreateGl(calls) is { } skia)
                {
                    var canvas = new GLWindowCanvas(window, context, skia, driver, crashGuard);
                    if (canvas.TryFit(size))
                        return canvas;
                    canvas.Dispose();
                    return null;
                }
            }
            SDL_GL_DestroyContext(context);
        }
        if (window != null)
            SDL_DestroyWindow(window);
        return null;
    }

    /// <summary>Turns on vsync, except on macOS, where the game would wait forever while the display is asleep. macOS prevents tearing anyway.</summary>
    public override bool WaitFor(int refreshes)
    {
        int waited;
        return !OperatingSystem.IsMacOS() && SDL_GL_SetSwapInterval(refreshes) && SDL_GL_GetSwapInterval(&waited) && waited == refreshes;
    }

    public override SKCanvas Begin(SKSizeI size, float detail)
    {
        if (!TryFit(size))
            throw new InvalidOperationException($"Cannot create a drawing surface of {size.Width} x {size.Height}.");
        if (this.detail != detail)
        {
            reduced?.Dispose();
            reduced = null;
            this.detail = detail;
        }
        if (detail >= 1)
            return surface!.Canvas;
        if (reduced == null)
        {
            reduced = SKSurface.Create(skia, budgeted: true, Reduced(size, detail));
            reduced.Canvas.Scale(detail);
        }
        return reduced.Canvas;
    }

    public override void End()
    {
        if (reduced != null)
        {
            using var image = reduced.Snapshot();
            surface!.Canvas.DrawImage(image, new SKRect(0, 0, size.Width, size.Height), Texture.Smooth);
        }
        skia.Flush();
        SDL_GL_SwapWindow(Window);
        crashGuard.CountFrame();
    }

    public override void ClearCache() => skia.PurgeResources();

    public override void Dispose()
    {
        Forget();
        skia.Dispose();
        SDL_GL_DestroyContext(context);
        base.Dispose();
    }

    /// <summary>Requests a version that supports Skia's shaders. With an older one, shapes are missing. macOS has newer versions only on request.</summary>
    private static void AskForVersion()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 0);
        if (!OperatingSystem.IsMacOS())
            return;
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
    }

    private static string Ask(uint name)
    {
        var getString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString"u8);
        return getString == null ? "" : Marshal.PtrToStringUTF8(getString(name)) ?? "";
    }

    private bool TryFit(SKSizeI size)
    {
        if (surface != null && this.size == size)
            return true;
        Forget();
        this.size = size;
        skia.SetResourceCacheLimit(Math.Max(MinCacheBytes, CachedFrames * 4 * size.Width * size.Height));
        target = new GRBackendRenderTarget(size.Width, size.Height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        surface = SKSurface.Create(skia, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        return surface != null;
    }

    private void Forget()
    {
        reduced?.Dispose();
        surface?.Dispose();
        target?.Dispose();
        (reduced, surface, target) = (null, null, null);
    }
}
