namespace Quillmoor.Engine;

/// <summary>A picture in memory. Vector art is drawn once at the window's scale and then reused.</summary>
public abstract class Texture : IDisposable
{
    /// <summary>The path it was loaded from, or a name.</summary>
    public string Name { get; init; } = "";

    /// <summary>Design pixels.</summary>
    public abstract float Width { get; }

    public abstract float Height { get; }

    /// <summary>The room of its pixels in memory.</summary>
    internal abstract long Bytes { get; }

    /// <summary>Draws into a rectangle of design pixels, multiplied with a colour. What the glow adds makes it brighter.</summary>
    public void Draw(SKCanvas canvas, SKRect into, SKColor color, SKColor glow = default)
    {
        if (into.Width <= 0 || into.Height <= 0 || color.Alpha == 0)
            return;
        var image = ImageFor(ScaleOf(canvas) * Math.Max(into.Width / Width, into.Height / Height));
        canvas.DrawImage(image, into, Smooth, Tint.Paint(color, glow));
    }

    /// <summary>The place where it covers a whole area and nothing of it is warped.</summary>
    public SKRect Over(SKRect area)
    {
        var scale = Math.Max(area.Width / Width, area.Height / Height);
        var (width, height) = (Width * scale, Height * scale);
        return SKRect.Create(area.MidX - width / 2, area.MidY - height / 2, width, height);
    }

    /// <summary>Draws without waiting for pixels that are still made.</summary>
    internal virtual void DrawAtOnce(SKCanvas canvas, SKRect into) => Draw(canvas, into, SKColors.White);

    /// <summary>Draws with edges that keep their size while the middle stretches; the borders are counted from the picture's edges.</summary>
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

    /// <summary>The picture for a number of real pixels for each design pixel.</summary>
    internal abstract SKImage ImageFor(float scale);

    internal static float ScaleOf(SKCanvas canvas)
    {
        var now = canvas.TotalMatrix;
        return MathF.Sqrt(MathF.Max(now.ScaleX * now.ScaleX + now.SkewY * now.SkewY, now.ScaleY * now.ScaleY + now.SkewX * now.SkewX));
    }
}
