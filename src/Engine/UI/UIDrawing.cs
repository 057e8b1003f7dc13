namespace Quillmoor.Engine;

/// <summary>Puts an object's place, size and transparency around its own drawing.</summary>
internal static class UIDrawing
{
    public static void Draw(UIObject item, SKCanvas canvas)
    {
        if (!item.IsShown || item.Alpha <= 0)
            return;
        canvas.Save();
        var place = item.ToParent;
        canvas.Concat(new SKMatrix(place.M11, place.M21, place.M31, place.M12, place.M22, place.M32, 0, 0, 1));
        if (item.Alpha < 1)
        {
            using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(item.Alpha * 255)) };
            canvas.SaveLayer(paint);
        }
        if (item is UIComponent { Clips: true })
            canvas.ClipRect(new SKRect(0, 0, item.Width, item.Height), antialias: true);
        item.Draw(canvas);
        canvas.Restore();
        if (item.Alpha < 1)
            canvas.Restore();
    }
}
