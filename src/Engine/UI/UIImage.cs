namespace Quillmoor.Engine;

/// <summary>Shows an image.</summary>
public class UIImage : UIObject
{
    private Texture? texture;
    private SKColor color = SKColors.White;
    private string source = "";

    public Texture? Texture { get => texture; set => Set(ref texture, value); }

    public SKColor Color { get => color; set => Set(ref color, value); }

    /// <summary>The path of the image file. If the object has no size yet, it gets the size of the image.</summary>
    public string Source
    {
        get => source;
        set
        {
            source = value;
            Texture = Run.UI.Packages.Picture(value, this);
            if (Size == Vector2.Zero && texture != null)
                Size = new Vector2(texture.Width, texture.Height);
        }
    }

    /// <summary>Widths of the borders that are not stretched: left, top, right, bottom.</summary>
    public SKRect? Slice { get; set; }

    internal override bool IsOnePicture => true;

    /// <summary>Ignores touches if the image has no touch listener.</summary>
    protected internal override UIObject? HitTest(Vector2 point) => IsListening ? base.HitTest(point) : null;

    protected internal override void Draw(SKCanvas canvas)
    {
        if (texture == null)
            return;
        if (Slice is { } slice)
            texture.DrawSliced(canvas, new SKRect(0, 0, Width, Height), slice, color);
        else
            texture.Draw(canvas, new SKRect(0, 0, Width, Height), color);
    }
}
