namespace Quillmoor.Engine;

/// <summary>A length in pixels, plus a fraction of the whole width or height.</summary>
internal readonly record struct UILength(float Pixels, float Part)
{
    public float Of(float whole) => Pixels + Part * whole;
}

/// <summary>One shape of a background. Its distances from the edges do not scale.</summary>
internal sealed record UIShape
{
    public UILength Left { get; init; }

    public UILength Top { get; init; }

    public UILength Right { get; init; }

    public UILength Bottom { get; init; }

    /// <summary>Corner radius. Below 0, the corners are as round as possible.</summary>
    public float Radius { get; init; }

    public SKColor Fill { get; init; }

    /// <summary>The colour at the lower edge if the fill is a gradient.</summary>
    public SKColor? Foot { get; init; }

    public SKColor Line { get; init; }

    public float LineWidth { get; init; }

    /// <summary>A path that replaces the box. It is scaled from <see cref="PathSize"/> to the area of the shape.</summary>
    public SKPath? Path { get; init; }

    public Vector2 PathSize { get; init; }

    /// <summary>Path of an image that fills the shape.</summary>
    public string Picture { get; init; } = "";

    /// <summary>Another background that is drawn in the area of the shape.</summary>
    public UIGround? Ground { get; init; }

    /// <summary>True for the lower edge of a button, which does not move when the button is pressed.</summary>
    public bool IsEdge { get; init; }

    public void Draw(SKCanvas canvas, float width, float height, float sunk)
    {
        var shift = IsEdge ? 0 : sunk;
        var area = new SKRect(Left.Of(width), Top.Of(height) + shift, width - Right.Of(width), height - Bottom.Of(height) + shift);
        if (area.Width <= 0 || area.Height <= 0)
            return;
        if (Picture.Length > 0 && GameRun.Current.UI.Packages.Picture(Picture) is { } picture)
            Cover(canvas, area, picture);
        if (Ground != null)
            DrawGround(canvas, area, Ground);
        using var paint = new SKPaint { IsAntialias = true, Color = Fill };
        if (Foot is { } foot)
        {
            var (top, bottom) = (new SKPoint(0, area.Top), new SKPoint(0, area.Bottom));
            paint.Shader = SKShader.CreateLinearGradient(top, bottom, [Fill, foot], SKShaderTileMode.Clamp);
        }
        using var path = Path == null ? null : new SKPath(Path);
        path?.Transform(SKMatrix.CreateScaleTranslation(area.Width / PathSize.X, area.Height / PathSize.Y, area.Left, area.Top));
        if (Fill.Alpha > 0 || Foot != null)
            Put(paint);
        if (LineWidth <= 0)
            return;
        paint.Shader = null;
        (paint.Style, paint.Color, paint.StrokeWidth) = (SKPaintStyle.Stroke, Line, LineWidth);
        (paint.StrokeJoin, paint.StrokeCap) = (SKStrokeJoin.Round, SKStrokeCap.Round);
        Put(paint);

        void Put(SKPaint with)
        {
            var round = Radius < 0 ? Math.Min(area.Width, area.Height) / 2 : Math.Min(Radius, Math.Min(area.Width, area.Height) / 2);
            if (path != null)
                canvas.DrawPath(path, with);
            else
                canvas.DrawRoundRect(area, round, round, with);
        }
    }

    private static void Cover(SKCanvas canvas, SKRect area, Texture picture)
    {
        canvas.Save();
        canvas.ClipRect(area);
        picture.Draw(canvas, picture.Over(area), SKColors.White);
        canvas.Restore();
    }

    private static void DrawGround(SKCanvas canvas, SKRect area, UIGround ground)
    {
        canvas.Save();
        canvas.Translate(area.Left, area.Top);
        ground.Draw(canvas, area.Width, area.Height, pressed: false);
        canvas.Restore();
    }
}

/// <summary>A background of the theme, for example of a panel or button. It consists of vector shapes and is sharp at any size.</summary>
public sealed class UIGround
{
    /// <summary>The maximum distance to which a background is drawn outside its area.</summary>
    private const float Overhang = 128;

    internal UIGround(string name, float edge, IReadOnlyList<UIShape> shapes)
    {
        (Name, Edge, Shapes) = (name, edge, shapes);
        HasPicture = shapes.Any(static shape => shape.Picture.Length > 0 || shape.Ground is { HasPicture: true });
    }

    public string Name { get; }

    /// <summary>The distance by which a pressed button moves down.</summary>
    public float Edge { get; }

    internal IReadOnlyList<UIShape> Shapes { get; }

    /// <summary>True if one of the shapes is an image. Such a background is not recorded, because images are drawn for the current scale.</summary>
    public bool HasPicture { get; }

    internal void Draw(SKCanvas canvas, float width, float height, bool pressed)
    {
        foreach (var shape in Shapes)
            shape.Draw(canvas, width, height, pressed ? Edge : 0);
    }

    internal SKPicture Record(float width, float height, bool pressed)
    {
        using var recorder = new SKPictureRecorder();
        var area = new SKRect(-Overhang, -Overhang, width + Overhang, height + Overhang);
        Draw(recorder.BeginRecording(area), width, height, pressed);
        return recorder.EndRecording();
    }
}
