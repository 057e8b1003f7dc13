namespace Quillmoor;

/// <summary>How screens come and go.</summary>
public static class UIAnimConfig
{
    public const bool OpenAnimEnabled = true;
    public const bool CloseAnimEnabled = true;
    public const double OpenAnimDuration = 0.3;
    public const float ButtonDownScale = 0.9f;

    public static readonly Vector2 OpenAnimStartScale = new(0.65f, 0.65f);

    /// <summary>The middle of an object, about which it grows and turns.</summary>
    public static readonly Vector2 Half = new(0.5f, 0.5f);

    public static readonly Vector2 MirrorX = new(-1, 1);
}
