namespace Quillmoor;

/// <summary>Sizes of the design and of the current screen.</summary>
public static class ScreenMetrics
{
    public static readonly Vector2 DesignSize = new(Screen.DesignWidth, Screen.DesignHeight);

    /// <summary>Half of the design height in world units. One unit is 100 pixels.</summary>
    public const float CameraSize = Screen.DesignHeight * 0.5f / 100;

    public const float DesignAspect = (float)Screen.DesignHeight / Screen.DesignWidth;

    public static Vector2 ScreenSize => new(GameRun.Current.Screen.Width, GameRun.Current.Screen.Height);

    /// <summary>The number of rendered pixels.</summary>
    public static Vector2 Resolution => ScreenSize * GameRun.Current.DrawScale;

    public static float ScreenAspect => ScreenSize.Y / ScreenSize.X;

    public static string ResolutionText => string.Create(CultureInfo.InvariantCulture, $"{(int)Resolution.X}x{(int)Resolution.Y}");

    public static float ScaleX => ScreenSize.X / DesignSize.X;

    public static float ScaleY => ScreenSize.Y / DesignSize.Y;

    /// <summary>The screen height multiplied by the aspect ratio of the design.</summary>
    public static float FitHeight => DesignAspect * ScreenSize.Y;

    public static float FitWidth => DesignAspect * ScreenSize.X;

    public static float WidthByFitHeight => ScreenSize.X / FitHeight;

    public static float HeightByFitWidth => ScreenSize.Y / FitWidth;
}
