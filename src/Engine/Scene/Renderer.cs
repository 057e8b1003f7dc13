namespace Quillmoor.Engine;

/// <summary>A component that is seen.</summary>
public abstract class Renderer : Component
{
    private int sortingOrder;
    private SKColor color = SKColors.White, glow;

    /// <summary>Higher is nearer.</summary>
    public int SortingOrder
    {
        get => sortingOrder;
        set => Set(ref sortingOrder, value);
    }

    /// <summary>Multiplied with what is drawn; its alpha makes the thing transparent.</summary>
    public SKColor Color
    {
        get => color;
        set => Set(ref color, value);
    }

    /// <summary>Light of its own, added to the colours; its alpha is the strength.</summary>
    public SKColor Glow
    {
        get => glow;
        set => Set(ref glow, value);
    }

    /// <summary>The space it takes, in world units about the object's place.</summary>
    public abstract SKRect Bounds { get; }

    /// <summary>Draws about the origin, in design pixels with y pointing down.</summary>
    protected internal abstract void Draw(SKCanvas canvas);

    protected void Set<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value))
            return;
        place = value;
        if (IsAlive)
            Run.Invalidate();
    }
}

/// <summary>Shows one picture, centred on the object's place.</summary>
public sealed class SpriteRenderer : Renderer
{
    private Texture? sprite;
    private Vector2? size;

    public Texture? Sprite
    {
        get => sprite;
        set => Set(ref sprite, value);
    }

    /// <summary>The size in world units; without one the picture's own size counts, 100 pixels a unit.</summary>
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
