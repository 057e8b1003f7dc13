namespace Quillmoor.Engine;

/// <summary>Draws a texture centred on the object.</summary>
public sealed class SpriteRenderer : Renderer
{
    private Texture? sprite;
    private Vector2? size;

    public Texture? Sprite
    {
        get => sprite;
        set => Set(ref sprite, value);
    }

    /// <summary>Size in world units. If null, 100 pixels of the texture are one unit.</summary>
    public Vector2? Size
    {
        get => size;
        set => Set(ref size, value);
    }

    public override SKRect Bounds
    {
        get
        {
            var full = size ?? (sprite == null ? default : new Vector2(sprite.Width, sprite.Height) / 100);
            return new SKRect(-full.X / 2, -full.Y / 2, full.X / 2, full.Y / 2);
        }
    }

    protected internal override void Draw(SKCanvas canvas)
    {
        var bounds = Bounds;
        sprite?.Draw(canvas, new SKRect(bounds.Left * 100, bounds.Top * 100, bounds.Right * 100, bounds.Bottom * 100), Color, Glow);
    }
}
