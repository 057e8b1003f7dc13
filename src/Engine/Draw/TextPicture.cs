namespace Quillmoor.Engine;

/// <summary>
/// Draws a text. While the text is scaled, rotated or faded, an image of it is drawn instead, because new glyph sizes and a layer for each text would
/// be slow.
/// </summary>
internal sealed class TextPicture : IDisposable
{
    private const float MaxArea = 1 << 20;
    private TextLayout? text;
    private SKImage? image;
    private SKRect area;
    private (SKMatrix Matrix, float Strength) last;

    /// <summary>Returns true if the text has to be drawn once more to be sharp.</summary>
    public bool Draw(TextLayout layout, SKCanvas canvas, GameRun run)
    {
        var now = (Matrix: canvas.TotalMatrix, Tint.Strength);
        now.Matrix.TransX = now.Matrix.TransY = 0;
        var moves = text == layout && now != last;
        if (!moves)
            Dispose();
        (text, last) = (layout, now);
        if (!moves || run.WaitsForImages || !Make(layout, run.Screen.Scale))
        {
            DrawLetters(layout, canvas);
            return false;
        }
        canvas.DrawImage(image, area, Texture.Smooth, Tint.Paint(SKColors.White, default));
        return true;
    }

    public void Dispose()
    {
        image?.Dispose();
        image = null;
    }

    private static void DrawLetters(TextLayout layout, SKCanvas canvas)
    {
        var strength = Tint.Strength;
        if (strength < 1)
            canvas.SaveLayer(layout.Area, Tint.Paint(SKColors.White, default));
        Tint.Strength = 1;
        layout.Draw(canvas);
        Tint.Strength = strength;
        if (strength < 1)
            canvas.Restore();
    }

    private bool Make(TextLayout layout, float scale)
    {
        if (image != null)
            return true;
        area = layout.Area;
        if (area.Width * area.Height > MaxArea)
            return false;
        var info = new SKImageInfo((int)MathF.Ceiling(area.Width * scale), (int)MathF.Ceiling(area.Height * scale));
        area.Size = new SKSize(info.Width / scale, info.Height / scale);
        using var surface = SKSurface.Create(info);
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-area.Left, -area.Top);
        var strength = Tint.Strength;
        Tint.Strength = 1;
        layout.Draw(surface.Canvas);
        Tint.Strength = strength;
        image = surface.Snapshot();
        return true;
    }
}
