namespace Quillmoor.Engine;

/// <summary>A picture of a layout.</summary>
public class UIImage : UIObject
{
    private Texture? texture;
    private SKColor color = SKColors.White;

    public Texture? Texture { get => texture; set => Set(ref texture, value); }

    public SKColor Color { get => color; set => Set(ref color, value); }

    protected internal override void Draw(SKCanvas canvas) => texture?.Draw(canvas, new SKRect(0, 0, Width, Height), color);
}

/// <summary>Shows what an address names: a picture of a package, a resource path or a texture of the game.</summary>
public class UILoader : UIObject
{
    private string url = "";
    private Texture? texture;
    private SKColor color = SKColors.White;

    /// <summary>"ui://…" of an item or the path of a resource; empty clears it.</summary>
    public string Url { get => url; set => Set(ref url, value); }

    public Texture? Texture { get => texture; set => Set(ref texture, value); }

    public SKColor Color { get => color; set => Set(ref color, value); }

    protected internal override void Draw(SKCanvas canvas) => texture?.Draw(canvas, new SKRect(0, 0, Width, Height), color);
}

/// <summary>A plain shape, an empty place, or a holder for an object of the world.</summary>
public class UIGraph : UIObject
{
    private SKColor fill = SKColors.Transparent;

    public SKColor Fill { get => fill; set => Set(ref fill, value); }

    /// <summary>The world object that is drawn here; 1 world unit is 100 pixels, and it turns with the graph.</summary>
    public SceneObject? NativeObject { get; set; }

    public void DrawRect(float width, float height, float line, SKColor lineColor, SKColor fillColor)
    {
        SetSize(width, height);
        Fill = fillColor;
    }

    protected internal override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { Color = fill };
        if (fill.Alpha > 0)
            canvas.DrawRect(0, 0, Width, Height, paint);
    }
}

/// <summary>Children of one component that are shown and moved together.</summary>
public class UIGroup : UIObject
{
}

/// <summary>A bar that fills with a value.</summary>
public class UIProgressBar : UIComponent
{
    private double value = 50, min, max = 100;

    public double Value { get => value; set => Set(ref this.value, value); }

    public double Min { get => min; set => Set(ref min, value); }

    public double Max { get => max; set => Set(ref max, value); }

    /// <summary>Lets the bar run to a value.</summary>
    public Tween TweenValue(double end, double seconds) => Run.Tweens.To(() => (float)Value, now => Value = now, (float)end, seconds).For(this);
}
