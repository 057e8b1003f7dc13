namespace Quillmoor.Engine;

/// <summary>Pixels in memory, cut into tiles that are drawn at the same time, and only when they have changed.</summary>
internal sealed class PixelTiles : IDisposable
{
    private readonly (SKImageInfo Info, nint Pixels, int RowBytes) target;
    private readonly List<(SKRectI Place, SKCanvas Canvas)> due = [];
    private readonly (SKRectI Place, SKSurface Surface)[] tiles;
    private bool isNew = true;

    public PixelTiles(SKImageInfo info, nint pixels, int rowBytes)
    {
        target = (info, pixels, rowBytes);
        tiles = [.. Places(info.Rect).Select(place => (place, Cut(place)))];
    }

    /// <summary>How many tiles the last drawing has changed.</summary>
    public int DrawnCount => due.Count;

    public bool DrewAll => due.Count == tiles.Length;

    public SKRectI Drawn(int index) => due[index].Place;

    public bool Cover(SKImageInfo info, nint pixels, int rowBytes) => target == (info, pixels, rowBytes);

    /// <summary>Each tile that has changed gets the whole drawing and keeps what falls into it.</summary>
    public void Draw(DrawingThreads threads, Func<SKRectI, bool> hasChanged, Action<SKCanvas> draw)
    {
        due.Clear();
        foreach (var (place, surface) in tiles)
        {
            if (isNew || hasChanged(place))
                due.Add((place, surface.Canvas));
        }
        isNew = false;
        threads.Draw(due.Count, tile => draw(due[tile].Canvas));
    }

    public void Dispose()
    {
        foreach (var (_, surface) in tiles)
            surface.Dispose();
    }

    private static IEnumerable<SKRectI> Places(SKRectI area)
    {
        for (var y = 0; y < area.Height; y += PictureCells.Height)
        {
            for (var x = 0; x < area.Width; x += PictureCells.Width)
                yield return SKRectI.Intersect(area, SKRectI.Create(x, y, PictureCells.Width, PictureCells.Height));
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
