namespace Quillmoor;

/// <summary>Blends the image of its object with a colour. At 1, only the colour is visible. New values take effect when they are applied.</summary>
public sealed class MPBFillColor : Component
{
    private Renderer? renderer;
    private SKColor fill;
    private float part;

    public SKColor Color { get; set; }

    public float Phase { get; set; }

    public void ApplyComponentPropertyBlock() => ApplyPropertyBlock(Color, Phase);

    public void SetProperty(SKColor color) => fill = color;

    public void SetProperty(float phase) => part = phase;

    public void SetProperty(SKColor color, float phase) => (fill, part) = (color, phase);

    public void ApplyPropertyBlock()
    {
        if (renderer == null)
            return;
        var rest = ToByte(1 - part);
        renderer.Color = new SKColor(rest, rest, rest, renderer.Color.Alpha);
        renderer.Glow = fill.WithAlpha(ToByte(part));
    }

    public void ApplyPropertyBlock(SKColor color) => ApplyPropertyBlock(color, part);

    public void ApplyPropertyBlock(float phase) => ApplyPropertyBlock(fill, phase);

    public void ApplyPropertyBlock(SKColor color, float phase)
    {
        SetProperty(color, phase);
        ApplyPropertyBlock();
    }

    protected override void OnWake() => renderer = Object.Get<Renderer>();

    private static byte ToByte(float part) => (byte)MathF.Round(Math.Clamp(part, 0, 1) * 255);
}
