namespace Quillmoor.Engine;

public enum LoaderFill
{
    /// <summary>As large as it goes in whole.</summary>
    Fit,

    /// <summary>Fills the place and is cut at its edges.</summary>
    Cover,
    Stretch,

    /// <summary>In its own size, in the middle.</summary>
    None,
}

/// <summary>Shows what an address names: a picture of a package, a resource path or a texture of the game.</summary>
public class UILoader : UIObject
{
    private string url = "";
    private Texture? texture;
    private SKColor color = SKColors.White;
    private LoaderFill fill;

    /// <summary>"ui://…" of an item or the path of a resource; empty clears it.</summary>
    public string Url
    {
        get => url;
        set
        {
            if (url == (value ??= ""))
                return;
            Texture = Run.UI.Packages.Picture(value, this);
            url = value;
            if (Size == Vector2.Zero && texture != null)
                Size = new Vector2(texture.Width, texture.Height);
        }
    }

    /// <summary>A picture of the game takes the place of what an address named.</summary>
    public Texture? Texture
    {
        get => texture;
        set
        {
            url = "";
            if (Set(ref texture, value))
                Group?.OnContentChanged();
        }
    }

    public SKColor Color { get => color; set => Set(ref color, value); }

    public LoaderFill Fill { get => fill; set => Set(ref fill, value); }

    /// <summary>All that its picture is drawn on.</summary>
    internal SKRect Area => texture == null ? default : PlaceOf(new Vector2(texture.Width, texture.Height));

    internal override bool IsOnePicture => true;

    internal override (float Left, float Width) Content => (Area.Left, Area.Width);

    protected internal override void Draw(SKCanvas canvas)
    {
        if (texture == null)
            return;
        canvas.Save();
        if (fill == LoaderFill.Cover)
            canvas.ClipRect(new SKRect(0, 0, Width, Height));
        texture.Draw(canvas, Area, color);
        canvas.Restore();
    }

    private SKRect PlaceOf(Vector2 size)
    {
        var (x, y) = (Width / Math.Max(1, size.X), Height / Math.Max(1, size.Y));
        var scale = fill switch
        {
            LoaderFill.Fit => new Vector2(Math.Min(x, y)),
            LoaderFill.Cover => new Vector2(Math.Max(x, y)),
            LoaderFill.Stretch => new Vector2(x, y),
            _ => Vector2.One,
        };
        var shown = size * scale;
        return SKRect.Create((Width - shown.X) / 2, (Height - shown.Y) / 2, shown.X, shown.Y);
    }
}
