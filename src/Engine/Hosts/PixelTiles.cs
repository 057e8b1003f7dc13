namespace Quillmoor.Engine;

/// <summary>Divides an image in memory into tiles, which several threads draw at the same time. Only the changed part of a tile is drawn.</summary>
internal sealed class PixelTiles : IDisposable
{
    private const int Width = 360;
    private const int Height = 96;

    /// <summary>Number of pixels from which several threads draw. Below it, waking the threads costs more time than they save.</summary>
    private const int MinParallelPixels = 400_000;

    private readonly (SKImageInfo Info, nint Pixels, int RowBytes) target;
    private readonly List<(SKRectI Part, SKCanvas Canvas)> due = [];
    private readonly (SKRectI Place, SKSurface Surface)[] tiles;
    private bool isNew = true;

    public PixelTiles(SKImageInfo info, nint pixels, int rowBytes)
    {
        target = (info, pixels, rowBytes);
        tiles = [.. Places(info.Rect).Select(place => (place, Cut(place)))];
    }

    /// <summary>Number of tiles that the last frame has changed.</summary>
    public int DrawnCount => due.Count;

    /// <summary>Number of pixels that the last frame has drawn.</summary>
    public int DrawnPixels { get; private set; }

    public bool DrewAll => DrawnPixels == target.Info.Width * target.Info.Height;

    public bool DrewMuch => DrawnPixels >= MinParallelPixels;

    /// <summary>Returns the part of a changed tile that was drawn.</summary>
    public SKRectI Drawn(int index) => due[index].Part;

    public bool Cover(SKImageInfo info, nint pixels, int rowBytes) => target == (info, pixels, rowBytes);

    /// <summary>Runs the whole drawing for each tile, clipped to the part that has changed.</summary>
    /// <param name="changed">Returns the part of a tile to draw.</param>
    public void Draw(DrawingThreads threads, Func<SKRectI, SKRectI> changed, Action<SKCanvas> draw)
    {
        due.Clear();
        DrawnPixels = 0;
        foreach (var (place, surface) in tiles)
        {
            var part = isNew ? place : changed(place);
            if (part.IsEmpty)
                continue;
            due.Add((part, surface.Canvas));
            DrawnPixels += part.Width * part.Height;
        }
        isNew = false;
        threads.Draw(due.Count, isAlone: !DrewMuch, tile =>
        {
            var (part, canvas) = due[tile];
            canvas.Save();
            canvas.ClipRect(part);
            draw(canvas);
            canvas.Restore();
        });
    }

    public void Dispose()
    {
        foreach (var (_, surface) in tiles)
            surface.Dispose();
    }

    private static IEnumerable<SKRectI> Places(SKRectI area)
    {
        for (var y = 0; y < area.Height; y += Height)
        {
            for (var x = 0; x < area.Width; x += Width)
                yield return SKRectI.Intersect(area, SKRectI.Create(x, y, Width, Height));
        }
    }

    private SKSurface Cut(SKRectI place)
    {
        var first = target.Pixels + place.Top * target.RowBytes + place.Left * target.Info.BytesPerPixel;
        var surface = SKSurface.Create(target.Info.WithSize(place.Width, place.Height), first, target.RowBytes);
        surface.Canvas.Translate(-place.Left, -place.Top);
        return surface;
    }
}
