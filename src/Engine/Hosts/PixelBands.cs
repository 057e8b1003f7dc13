namespace Quillmoor.Engine;

/// <summary>Pixels in memory, cut into bands of rows that are drawn at the same time.</summary>
internal sealed class PixelBands : IDisposable
{
    /// <summary>Many bands keep all threads busy to the end, however uneven the picture is.</summary>
    private const int Rows = 48;

    private readonly (SKImageInfo Info, nint Pixels, int RowBytes) target;
    private readonly SKSurface[] bands;

    public PixelBands(SKImageInfo info, nint pixels, int rowBytes)
    {
        target = (info, pixels, rowBytes);
        bands = new SKSurface[(info.Height + Rows - 1) / Rows];
        for (var i = 0; i < bands.Length; i++)
        {
            var top = i * Rows;
            bands[i] = SKSurface.Create(info.WithSize(info.Width, Math.Min(Rows, info.Height - top)), pixels + top * rowBytes, rowBytes);
            bands[i].Canvas.Translate(0, -top);
        }
    }

    public bool Cover(SKImageInfo info, nint pixels, int rowBytes) => target == (info, pixels, rowBytes);

    /// <summary>Each band gets the whole drawing and keeps what falls into it.</summary>
    public void Draw(DrawingThreads threads, Action<SKCanvas> draw) => threads.Draw(bands.Length, band => draw(bands[band].Canvas));

    public void Dispose()
    {
        foreach (var band in bands)
            band.Dispose();
    }
}
