namespace Quillmoor.Engine;

/// <summary>The paint for coloured images. There is one for each thread, so that drawing does not allocate.</summary>
internal static class Tint
{
    [ThreadStatic] private static SKPaint? paint;
    [ThreadStatic] private static SKColorFilter? filter;
    [ThreadStatic] private static (SKColor Color, SKColor Glow) filtered;
    [ThreadStatic] private static float faint;

    /// <summary>Opacity of everything that the current thread draws, from 0 to 1.</summary>
    public static float Strength { get => 1 - faint; set => faint = 1 - value; }

    /// <summary>Returns the paint for a colour. It is valid until the next call.</summary>
    public static SKPaint Paint(SKColor color, SKColor glow)
    {
        paint ??= new SKPaint();
        paint.Color = SKColors.Black.WithAlpha((byte)(color.Alpha * Strength));
        var (full, light) = (color.WithAlpha(255), glow.Alpha == 0 ? default : glow);
        paint.ColorFilter = full == SKColors.White && light == default ? null : Filter(full, light);
        return paint;
    }

    private static SKColorFilter Filter(SKColor color, SKColor glow)
    {
        if (filter != null && filtered == (color, glow))
            return filter;
        filter?.Dispose();
        filtered = (color, glow);
        var strength = glow.Alpha / (255f * 255f);
        return filter = SKColorFilter.CreateColorMatrix(
        [
            color.Red / 255f, 0, 0, 0, glow.Red * strength,
            0, color.Green / 255f, 0, 0, glow.Green * strength,
            0, 0, color.Blue / 255f, 0, glow.Blue * strength,
            0, 0, 0, 1, 0,
        ]);
    }
}
