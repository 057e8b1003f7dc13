namespace Quillmoor.Engine;

/// <summary>A component that is seen.</summary>
public abstract class Renderer : Component
{
    private int sortingOrder;
    private SKColor color = SKColors.White, glow;
    private float strength = 1;
    private long stamp;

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

    /// <summary>How much of it a motion shows, whatever colour the game gives it.</summary>
    public float Strength { get => strength; internal set => Set(ref strength, value); }

    /// <summary>The space it takes, in world units about the object's place.</summary>
    public abstract SKRect Bounds { get; }

    /// <summary>Names its last change; 0 is one that was not drawn yet.</summary>
    internal long Stamp => stamp == 0 ? stamp = Run.NewStamp() : stamp;

    /// <summary>The area on which it draws, null when nobody knows.</summary>
    internal virtual SKRect? Reach => Bounds is var area ? new SKRect(area.Left * 100, area.Bottom * -100, area.Right * 100, area.Top * -100) : null;

    /// <summary>Draws about the origin, in design pixels with y pointing down.</summary>
    protected internal abstract void Draw(SKCanvas canvas);

    protected void Set<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value))
            return;
        place = value;
        if (IsAlive)
            Redraw();
    }

    /// <summary>Says that its picture is out of date.</summary>
    protected void Redraw()
    {
        stamp = 0;
        Run.InvalidateChanged();
    }
}
