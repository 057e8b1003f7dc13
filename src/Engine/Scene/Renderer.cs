namespace Quillmoor.Engine;

/// <summary>A visible component.</summary>
public abstract class Renderer : Component
{
    private int sortingOrder;
    private SKColor color = SKColors.White, glow;
    private float strength = 1;
    private long stamp;

    /// <summary>A higher value is drawn on top.</summary>
    public int SortingOrder
    {
        get => sortingOrder;
        set => Set(ref sortingOrder, value);
    }

    /// <summary>Multiplied with the colours of the image. The alpha value makes it transparent.</summary>
    public SKColor Color
    {
        get => color;
        set => Set(ref color, value);
    }

    /// <summary>Added to the colours of the image. The alpha value is the strength.</summary>
    public SKColor Glow
    {
        get => glow;
        set => Set(ref glow, value);
    }

    /// <summary>Opacity that an animation sets, independent of <see cref="Color"/>.</summary>
    public float Strength { get => strength; internal set => Set(ref strength, value); }

    /// <summary>Size in world units, relative to the object.</summary>
    public abstract SKRect Bounds { get; }

    /// <summary>Version number of the appearance. 0 means that it must be renewed.</summary>
    internal long Stamp => stamp == 0 ? stamp = Run.NewStamp() : stamp;

    /// <summary>The painted area in design pixels, or null if it is unknown.</summary>
    internal virtual SKRect? Reach => Bounds is var area ? new SKRect(area.Left * 100, area.Bottom * -100, area.Right * 100, area.Top * -100) : null;

    /// <summary>Draws around the origin, in design pixels (y down).</summary>
    protected internal abstract void Draw(SKCanvas canvas);

    protected void Set<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value))
            return;
        place = value;
        if (IsAlive)
            Redraw();
    }

    /// <summary>Call this when the appearance has changed. Otherwise the change stays invisible.</summary>
    protected void Redraw()
    {
        stamp = 0;
        Run.InvalidateChanged();
    }
}
