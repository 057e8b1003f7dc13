namespace Quillmoor;

/// <summary>The design's size and the screen's, as the window is now.</summary>
public static class ScreenMetrics
{
    public static readonly Vector2 DesignSize = new(Screen.DesignWidth, Screen.DesignHeight);

    /// <summary>Half of the design's height in world units of 100 pixels.</summary>
    public const float CameraSize = Screen.DesignHeight * 0.5f / 100;

    public const float DesignAspect = (float)Screen.DesignHeight / Screen.DesignWidth;

    public static Vector2 ScreenSize => new(GameRun.Current.Screen.Width, GameRun.Current.Screen.Height);

    /// <summary>The pixels that are drawn.</summary>
    public static Vector2 Resolution => ScreenSize * GameRun.Current.DrawScale;

    public static float ScreenAspect => ScreenSize.Y / ScreenSize.X;

    public static string ResolutionText => string.Create(CultureInfo.InvariantCulture, $"{(int)Resolution.X}x{(int)Resolution.Y}");

    public static float ScaleX => ScreenSize.X / DesignSize.X;

    public static float ScaleY => ScreenSize.Y / DesignSize.Y;

    /// <summary>The height and the width of the screen, stretched as the design is.</summary>
    public static float FitHeight => DesignAspect * ScreenSize.Y;

    public static float FitWidth => DesignAspect * ScreenSize.X;

    public static float WidthByFitHeight => ScreenSize.X / FitHeight;

    public static float HeightByFitWidth => ScreenSize.Y / FitWidth;
}
