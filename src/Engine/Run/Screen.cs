namespace Quillmoor.Engine;

/// <summary>The part of the window that shows the game, in pixels. It is centred if the window is wider than 9:16.</summary>
public readonly record struct Screen(int Left, int Top, int Width, int Height)
{
    public const int DesignWidth = 720;
    public const int DesignHeight = 1280;

    /// <summary>Window pixels per design pixel.</summary>
    public float Scale => (float)Width / DesignWidth;

    public static Screen Of(SKSizeI window)
    {
        var width = Math.Min(window.Width, window.Height * DesignWidth / DesignHeight);
        return new Screen((window.Width - width) / 2, 0, Math.Max(1, width), Math.Max(1, window.Height));
    }
}
