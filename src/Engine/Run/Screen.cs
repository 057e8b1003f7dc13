namespace Quillmoor.Engine;

/// <summary>The part of the window that the game fills, in pixels. In a window wider than 9:16 it stands in the middle.</summary>
public readonly record struct Screen(int Left, int Top, int Width, int Height)
{
    public const int DesignWidth = 720;
    public const int DesignHeight = 1280;

    /// <summary>Pixels for one design pixel.</summary>
    public float Scale => (float)Width / DesignWidth;

    public static Screen Of(SKSizeI window)
    {
        var width = Math.Min(window.Width, window.Height * DesignWidth / DesignHeight);
        return new Screen((window.Width - width) / 2, 0, Math.Max(1, width), Math.Max(1, window.Height));
    }
}
