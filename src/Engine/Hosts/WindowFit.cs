using SDL;
using static SDL.SDL3;

namespace Quillmoor.Engine;

/// <summary>Fits a window into the free area of the desktop.</summary>
internal static unsafe class WindowFit
{
    /// <summary>Height of the title bar, before the window exists.</summary>
    private const int TitleBar = 40;

    /// <summary>Wayland reports neither the title bar nor the desktop's panels. This leaves space for both.</summary>
    private const int TitleBarAndPanels = 110;

    public static SKSizeI Largest()
    {
        SDL_Rect free;
        return SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free)
            ? Largest(free.w, free.h - (SDL_GetCurrentVideoDriver() == "wayland" ? TitleBarAndPanels : TitleBar))
            : new SKSizeI(Screen.DesignWidth, Screen.DesignHeight);
    }

    private static SKSizeI Largest(int width, int height)
    {
        height = Math.Min(height, width * Screen.DesignHeight / Screen.DesignWidth);
        return new SKSizeI(height * Screen.DesignWidth / Screen.DesignHeight, height);
    }

    /// <summary>
    /// Shrinks a window that is too large for a new display or resolution. Returns false if it is minimised, maximised or in full screen, so that the
    /// caller tries again later.
    /// </summary>
    public static bool KeepOnScreen(SDL_Window* window)
    {
        const SDL_WindowFlags sizedBySystem = SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED;
        SDL_Rect free;
        int width, height;
        SDL_SyncWindow(window);
        if ((SDL_GetWindowFlags(window) & sizedBySystem) != 0)
            return false;
        if (SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &free)
            && SDL_GetWindowSize(window, &width, &height) && (width > free.w || height > free.h))
            Fit(window);
        return true;
    }

    /// <summary>Resizes and centres the window with its title bar in the free area.</summary>
    public static void Fit(SDL_Window* window)
    {
        SDL_Rect free;
        int top, left, bottom, right;
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &free)
            || !SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right) || top == 0)
            return;
        var (width, height) = (free.w - left - right, free.h - top - bottom);
        var size = Largest(width, height);
        SDL_SetWindowSize(window, size.Width, size.Height);
        SDL_SetWindowPosition(window, free.x + left + (width - size.Width) / 2, free.y + top + (height - size.Height) / 2);
        SDL_SyncWindow(window);
    }
}
