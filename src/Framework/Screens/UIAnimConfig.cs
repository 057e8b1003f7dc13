namespace Quillmoor;

/// <summary>Settings for the animations of screens and buttons.</summary>
public static class UIAnimConfig
{
    public const bool OpenAnimEnabled = true;
    public const bool CloseAnimEnabled = true;
    public const double OpenAnimDuration = 0.3;
    public const float ButtonDownScale = 0.9f;

    public static readonly Vector2 OpenAnimStartScale = new(0.65f, 0.65f);

    /// <summary>A pivot in the centre.</summary>
    public static readonly Vector2 Half = new(0.5f, 0.5f);

    public static readonly Vector2 MirrorX = new(-1, 1);
}
