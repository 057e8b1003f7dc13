namespace Quillmoor.Engine;

/// <summary>A picture of a layout.</summary>
public class UIImage : UIObject
{
    private Texture? texture;
    private SKColor color = SKColors.White;
    private string source = "";

    public Texture? Texture { get => texture; set => Set(ref texture, value); }

    public SKColor Color { get => color; set => Set(ref color, value); }

    /// <summary>The path of its picture. An image without a size takes the one of its first picture.</summary>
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

    /// <summary>Widths of the edges that keep their size when the picture is stretched: left, top, right, bottom.</summary>
    public SKRect? Slice { get; set; }

    internal override bool IsOnePicture => true;

    /// <summary>Touches go through a picture that nobody listens to.</summary>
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
            Set(ref texture, value);
        }
    }

    public SKColor Color { get => color; set => Set(ref color, value); }

    public LoaderFill Fill { get => fill; set => Set(ref fill, value); }

    internal override bool IsOnePicture => true;

    protected internal override void Draw(SKCanvas canvas)
    {
        if (texture == null)
            return;
        canvas.Save();
        if (fill == LoaderFill.Cover)
            canvas.ClipRect(new SKRect(0, 0, Width, Height));
        texture.Draw(canvas, PlaceOf(new Vector2(texture.Width, texture.Height)), color);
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

/// <summary>Children of one component that are shown and moved together.</summary>
public class UIGroup : UIObject
{
    private readonly List<UIObject> members = [];
    private bool isFitting;

    public IReadOnlyList<UIObject> Members => members;

    public void Add(UIObject item)
    {
        item.Group = this;
        members.Add(item);
        Fit();
    }

    /// <summary>Takes the place and size that its members cover.</summary>
    internal void Fit()
    {
        if (members.Count == 0)
            return;
        var (low, high) = (members[0].Position, members[0].Position + members[0].Size);
        foreach (var item in members)
            (low, high) = (Vector2.Min(low, item.Position), Vector2.Max(high, item.Position + item.Size));
        isFitting = true;
        (Position, Size) = (low, high - low);
        isFitting = false;
    }

    internal override void OnShownChanged()
    {
        foreach (var item in members)
            item.OnShownChanged();
    }

    protected override void OnMoved(Vector2 distance)
    {
        if (isFitting)
            return;
        foreach (var item in members)
            item.Position += distance;
    }

    protected internal override UIObject? HitTest(Vector2 point) => null;
}

/// <summary>A bar that fills with a value.</summary>
public class UIProgressBar : UIComponent
{
    private double value = 50, min, max = 100;
    private UIObject? bar;
    private UIText? title;
    private float room;
    private Tween? running;

    public double Value { get => value; set => Set(ref this.value, value); }

    public double Min { get => min; set => Set(ref min, value); }

    public double Max { get => max; set => Set(ref max, value); }

    /// <summary>Lets the bar run to a value.</summary>
    public Tween TweenValue(double end, double seconds)
    {
        running?.Kill();
        return running = Run.Tweens.To(() => (float)Value, now => Value = now, (float)end, seconds).For(this).IgnoreTimeScale();
    }

    internal override void OnBuilt()
    {
        (bar, title) = (GetChild("bar"), GetChild("title") as UIText);
        room = Width - (bar?.Width ?? 0);
        Show();
    }

    protected override void OnSizeChanged(Vector2 oldSize)
    {
        base.OnSizeChanged(oldSize);
        Show();
    }

    private void Set(ref double place, double now)
    {
        if (base.Set(ref place, now))
            Show();
    }

    private void Show()
    {
        var part = max > min ? Math.Clamp((value - min) / (max - min), 0, 1) : 0;
        if (bar != null)
        {
            bar.Width = (float)((Width - room) * part);
            bar.Visible = part > 0;
        }
        if (title == null)
            return;
        var percent = Math.Floor(part * 100).ToString("0", System.Globalization.CultureInfo.InvariantCulture);
        if (title.Text.Contains('{'))
            title.SetVar("value", Whole(value)).SetVar("max", Whole(max)).SetVar("percent", percent);
        else
            title.SetText(percent + "%");

        static string Whole(double number) => Math.Floor(number).ToString("0", System.Globalization.CultureInfo.InvariantCulture);
    }
}
