/*
 * Attaches two clickable texts and a status text to an overlay in Run.UI at start, and rewrites
 * the status on each update. Clicks go through ModifiedResolution, which clamps the wanted value
 * and stores it in both `scale` and Run.DrawScale.
 */
namespace Quillmoor;

/// <summary>A developer overlay with two buttons for the render resolution and the frame time.</summary>
public sealed class CameraDynamicResolution : Component
{
    private const int OnTop = 9999;
    private const float TextSize = 50;
    private readonly UIText text = new() { FontSize = TextSize, Position = new Vector2(20, 140) };
    private readonly UIComponent overlay = new() { Name = nameof(CameraDynamicResolution), Opaque = false, SortingOrder = OnTop };
    /// <summary>
    /// Not written to Run.DrawScale until ModifiedResolution is called, so the Scale and
    /// ScaleFactor rows can differ before that.
    /// </summary>
    private float scale = 1;

    public float MaxResolutionScale { get; set; } = 1;

    public float MinResolutionScale { get; set; } = 0.1f;

    public float ScaleIncrement { get; set; } = 0.1f;

    /// <summary>Sets the render resolution, relative to the window.</summary>
    public void ModifiedResolution(float wanted) => Run.DrawScale = scale = Math.Clamp(wanted, MinResolutionScale, MaxResolutionScale);

    protected override void OnStart()
    {
        AddButton("--", 20, -1);
        AddButton("++", 200, 1);
        overlay.AddChild(text);
        Run.UI.AddChild(overlay);
    }

    protected override void OnUpdate()
    {
        var (drawn, size) = (Run.DrawScale, ScreenMetrics.Resolution);
        text.SetText(string.Create(CultureInfo.InvariantCulture, $"""
            Scale: {scale:F3}x{scale:F3}
            Resolution: {MathF.Ceiling(size.X)}x{MathF.Ceiling(size.Y)}
            ScaleFactor: {drawn:F3}x{drawn:F3}
            CPU: {Run.Clock.FrameTime * 1000:F3}
            """));
    }

    /// <summary>
    /// The overlay hangs under Run.UI, not under this object, so it is disposed here explicitly.
    /// </summary>
    protected override void OnDestroy() => overlay.Dispose();

    private void AddButton(string title, float left, int direction)
    {
        var button = new UIText { FontSize = TextSize * 2, Position = new Vector2(left, 20), Name = title };
        button.SetText(title);
        // Reads `scale` at click time, so clicks add up: with the defaults, "--" goes from 1 to
        // 0.9 and then 0.8, while "++" at 1 is clamped back to 1.
        button.OnClick(() => ModifiedResolution(scale + direction * ScaleIncrement));
        overlay.AddChild(button);
    }
}
