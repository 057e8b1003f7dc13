namespace Quillmoor.Engine;

/// <summary>Puts an object's place, size and transparency around its own drawing.</summary>
internal static class UIDrawing
{
    /// <summary>Takes most of the colour away and makes it a little lighter.</summary>
    private static readonly SKColorFilter Gray = SKColorFilter.CreateColorMatrix(
    [
        0.35f, 0.45f, 0.10f, 0, 0.06f,
        0.25f, 0.55f, 0.10f, 0, 0.06f,
        0.25f, 0.45f, 0.20f, 0, 0.08f,
        0, 0, 0, 1, 0,
    ]);

    public static void Draw(UIObject item, SKCanvas canvas)
    {
        if (!item.IsShown || item.Alpha <= 0)
            return;
        canvas.Save();
        var place = item.ToParent;
        canvas.Concat(new SKMatrix(place.M11, place.M21, place.M31, place.M12, place.M22, place.M32, 0, 0, 1));
        var alpha = item.Alpha * (item.Group?.Alpha ?? 1);
        var needsLayer = alpha < 1 || item.Grayed;
        if (needsLayer)
        {
            using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(alpha * 255)), ColorFilter = item.Grayed ? Gray : null };
            canvas.SaveLayer(paint);
        }
        if (item is UIComponent { Clips: true })
            canvas.ClipRect(new SKRect(0, 0, item.Width, item.Height), antialias: true);
        item.Draw(canvas);
        canvas.Restore();
        if (needsLayer)
            canvas.Restore();
    }
}
