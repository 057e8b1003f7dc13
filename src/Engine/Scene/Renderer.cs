namespace Quillmoor.Engine;

/// <summary>A component that is seen.</summary>
public abstract class Renderer : Component
{
    private int sortingOrder;
    private SKColor color = SKColors.White, glow;
    private float strength = 1;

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
