using System.Threading.Tasks;

#pragma warning disable RS0030 // Does not block, because the result is only read when the task is completed

namespace Quillmoor.Engine;

/// <summary>An image of some siblings that are close together.</summary>
internal sealed class UICachedImage(float maxArea) : IDisposable
{
    /// <summary>Objects share an image unless its area would exceed theirs by this factor.</summary>
    private const float MostWaste = 1.5f;
    private const float SmallArea = 200 * 200;
    private const int FewSteps = 3;

    /// <summary>Smaller images are rendered on the main thread, because using another thread takes longer.</summary>
    private const float QuickArea = 100 * 100;

    /// <summary>Margin around the objects in pixels, because Skia draws curves a little differently near the edge of an image.</summary>
    private const int Edge = 8;
    private readonly List<SKPicture> drawings = [];
    private SKRect area;
    private long stamp;
    private float covered;
    private Task<SKImage?>? image;

    public bool TakesIn(SKRect other)
    {
        var both = SKRect.Union(area, other);
        var size = both.Width * both.Height;
        return size <= SmallArea || size <= maxArea && size <= (covered + other.Width * other.Height) * MostWaste;
    }

    public void Add(SKPicture drawing, SKRect place)
    {
        area = drawings.Count == 0 ? place : SKRect.Union(area, place);
        covered = Math.Min(covered + place.Width * place.Height, area.Width * area.Height);
        drawings.Add(drawing);
    }

    /// <summary>
    /// Renders the recorded drawing into an image. Very simple and very large drawings are not cached. Without a graphics card a large image is
    /// rendered on another thread, unless the game waits for images. Until the image is ready, the drawing is replayed in each frame.
    /// </summary>
    public void Finish(GRRecordingContext? context, GameRun run)
    {
        area = new SKRect(MathF.Floor(area.Left) - Edge, MathF.Floor(area.Top) - Edge, MathF.Ceiling(area.Right) + Edge, MathF.Ceiling(area.Bottom) + Edge);
        var size = area.Width * area.Height;
        if (size > maxArea || drawings.Sum(static drawing => drawing.ApproximateOperationCount) <= FewSteps)
            return;
        image = context != null || run.WaitsForImages || size <= QuickArea
            ? Task.FromResult(ToImage(context))
            : Task.Factory.StartNew(() => ToImage(null), default, default, run.ImageScheduler);
    }

    public void Draw(SKCanvas canvas, bool isPlaced, GameRun run)
    {
        var finished = image is { IsCompletedSuccessfully: true } ? image.Result : null;
        if (stamp == 0 || (finished != null && drawings.Count > 0))
            stamp = run.NewStamp();
        run.DirtyRegions?.Mark(canvas.Place(), area, stamp, 1);
        if (finished != null)
        {
            Forget();
            canvas.DrawImage(finished, area.Left, area.Top, isPlaced ? SKSamplingOptions.Default : Texture.Smooth);
        }
        foreach (var drawing in drawings)
            canvas.DrawPicture(drawing);
    }

    public void Dispose()
    {
        if (image is not { IsCompleted: false })
            Free();
        else
            image.ContinueWith(_ => Free(), TaskScheduler.Default);
    }

    private SKImage? ToImage(GRRecordingContext? context)
    {
        var info = new SKImageInfo((int)area.Width, (int)area.Height);
        using var surface = context == null ? SKSurface.Create(info) : SKSurface.Create(context, true, info);
        if (surface == null)
            return null;
        surface.Canvas.Clear(SKColors.Transparent);
        surface.Canvas.Translate(-area.Left, -area.Top);
        foreach (var drawing in drawings)
            surface.Canvas.DrawPicture(drawing);
        return surface.Snapshot();
    }

    private void Free()
    {
        if (image is { IsCompletedSuccessfully: true })
            image.Result?.Dispose();
        Forget();
    }

    private void Forget()
    {
        foreach (var drawing in drawings)
            drawing.Dispose();
        drawings.Clear();
    }
}
