namespace Quillmoor.Engine;

/// <summary>An image. Vector images are rendered once for each scale and then reused.</summary>
public abstract class Texture : IDisposable
{
    /// <summary>Path of the image file, or any other name.</summary>
    public string Name { get; init; } = "";

    /// <summary>Width in design pixels.</summary>
    public abstract float Width { get; }

    public abstract float Height { get; }

    /// <summary>Memory that the pixels use, in bytes.</summary>
    internal abstract long Bytes { get; }

    /// <summary>
    /// Draws the image into a rectangle of design pixels. <paramref name="color"/> is multiplied with its colours, <paramref name="glow"/> is added.
    /// </summary>
    public void Draw(SKCanvas canvas, SKRect into, SKColor color, SKColor glow = default)
    {
        if (into.Width <= 0 || into.Height <= 0 || color.Alpha == 0)
            return;
        var image = ImageFor(ScaleOf(canvas) * Math.Max(into.Width / Width, into.Height / Height));
        canvas.DrawImage(image, into, Smooth, Tint.Paint(color, glow));
    }

    /// <summary>Returns the smallest rectangle that covers an area with the right aspect ratio.</summary>
    public SKRect Over(SKRect area)
    {
        var scale = Math.Max(area.Width / Width, area.Height / Height);
        var (width, height) = (Width * scale, Height * scale);
        return SKRect.Create(area.MidX - width / 2, area.MidY - height / 2, width, height);
    }

    /// <summary>Draws the image at once, even if its pixels have not been rendered yet.</summary>
    internal virtual void DrawAtOnce(SKCanvas canvas, SKRect into) => Draw(canvas, into, SKColors.White);

    /// <summary>Draws the image with borders that are not stretched. <paramref name="borders"/> are the distances from its edges.</summary>
    public void DrawSliced(SKCanvas canvas, SKRect into, SKRect borders, SKColor color)
    {
        if (into.Width <= 0 || into.Height <= 0 || color.Alpha == 0)
            return;
        var image = ImageFor(ScaleOf(canvas));
        var (x, y) = (image.Width / Width, image.Height / Height);
        var left = Math.Clamp((int)MathF.Round(borders.Left * x), 0, image.Width - 1);
        var top = Math.Clamp((int)MathF.Round(borders.Top * y), 0, image.Height - 1);
        var right = Math.Clamp(image.Width - (int)MathF.Round(borders.Right * x), left + 1, image.Width);
        var bottom = Math.Clamp(image.Height - (int)MathF.Round(borders.Bottom * y), top + 1, image.Height);
        canvas.Save();
        canvas.Scale(1 / x, 1 / y);
        var place = new SKRect(into.Left * x, into.Top * y, into.Right * x, into.Bottom * y);
        canvas.DrawImageNinePatch(image, new SKRectI(left, top, right, bottom), place, SKFilterMode.Linear, Tint.Paint(color, default));
        canvas.Restore();
    }

    public virtual void Dispose() => GC.SuppressFinalize(this);

    internal static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    /// <summary>Returns the pixels for a scale: the number of real pixels per design pixel.</summary>
    internal abstract SKImage ImageFor(float scale);

    internal static float ScaleOf(SKCanvas canvas)
    {
        var now = canvas.TotalMatrix;
        return MathF.Sqrt(MathF.Max(now.ScaleX * now.ScaleX + now.SkewY * now.SkewY, now.ScaleY * now.ScaleY + now.SkewX * now.SkewX));
    }
}
