namespace Quillmoor.Engine;

public enum LoaderFill
{
    /// <summary>Scales the image to fit into the area.</summary>
    Fit,

    /// <summary>Scales the image to fill the area and crops the rest.</summary>
    Cover,
    Stretch,

    /// <summary>Centres the image at its original size.</summary>
    None,
}

/// <summary>Shows an image from a package or a resource path, or a texture that code provides.</summary>
public class UILoader : UIObject
{
    private string url = "";
    private Texture? texture;
    private SKColor color = SKColors.White;
    private LoaderFill fill;

    /// <summary>"ui://…" of a package item, or a resource path. An empty string removes the image.</summary>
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

    /// <summary>The image that is shown. Setting it clears <see cref="Url"/>.</summary>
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

    /// <summary>The area of the image, in local coordinates.</summary>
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
