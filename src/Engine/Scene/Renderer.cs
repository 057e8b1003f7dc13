namespace Quillmoor.Engine;

/// <summary>A component that is seen.</summary>
public abstract class Renderer : Component
{
    private int sortingOrder;
    private SKColor color = SKColors.White;

    /// <summary>Higher is nearer.</summary>
    public int SortingOrder
    {
        get => sortingOrder;
        set
        {
            sortingOrder = value;
            Run.Invalidate();
        }
    }

    /// <summary>Multiplied with what is drawn; its alpha makes the thing transparent.</summary>
    public SKColor Color
    {
        get => color;
        set
        {
            if (color == value)
                return;
            color = value;
            Run.Invalidate();
        }
    }

    /// <summary>The space it takes, in world units about the object's place.</summary>
    public abstract SKRect Bounds { get; }

    /// <summary>Draws about the origin, in design pixels with y pointing down.</summary>
    protected internal abstract void Draw(SKCanvas canvas);
}

/// <summary>Shows one picture, centred on the object's place.</summary>
public sealed class SpriteRenderer : Renderer
{
    private Texture? sprite;

    public Texture? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value)
                return;
            sprite = value;
            if (IsAlive)
                Run.Invalidate();
        }
    }

    /// <summary>The size in world units; without one the picture's own size counts, 100 pixels a unit.</summary>
    public Vector2? Size { get; set; }

    public override SKRect Bounds
    {
        get
        {
            var size = Size ?? (sprite == null ? default : new Vector2(sprite.Width, sprite.Height) / 100);
            return new SKRect(-size.X / 2, -size.Y / 2, size.X / 2, size.Y / 2);
        }
    }

    protected internal override void Draw(SKCanvas canvas)
    {
        var bounds = Bounds;
        sprite?.Draw(canvas, new SKRect(bounds.Left * 100, bounds.Top * 100, bounds.Right * 100, bounds.Bottom * 100), Color);
    }
}
