using SkiaSharp;

namespace Quillmoor.Preview;

/// <summary>Arranges small previews on large overview images.</summary>
internal sealed class ContactSheet(string folder)
{
    private const int Columns = 8;
    private const int Rows = 4;
    private const int CellWidth = 240;
    private const int CellHeight = 440;
    private SKSurface? surface;
    private int count;

    public void Add(SKImage picture, string name)
    {
        if (surface == null)
        {
            surface = SKSurface.Create(new SKImageInfo(Columns * CellWidth, Rows * CellHeight));
            surface.Canvas.Clear(new SKColor(0x20, 0x20, 0x28));
        }
        var cell = count++ % (Columns * Rows);
        var area = SKRect.Create(cell % Columns * CellWidth + 6, cell / Columns * CellHeight + 6, CellWidth - 12, CellHeight - 32);
        var place = area.AspectFit(new SKSize(picture.Width, picture.Height));
        if (place.Width > picture.Width)
            place = SKRect.Create(area.Left, area.Top, picture.Width, picture.Height);
        surface.Canvas.DrawImage(picture, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var font = new SKFont(SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "content", "DynamicFont", "Roboto-Medium.ttf")), 12);
        surface.Canvas.DrawText(name, area.Left, area.Bottom + 18, SKTextAlign.Left, font, paint);
        if (cell == Columns * Rows - 1)
            Flush();
    }

    public void Flush()
    {
        if (surface == null)
            return;
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        using var stream = File.Create(Path.Combine(folder, $"sheet-{(count - 1) / (Columns * Rows) + 1:00}.png"));
        data.SaveTo(stream);
        surface.Dispose();
        surface = null;
    }
}
