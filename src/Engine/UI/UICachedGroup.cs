namespace Quillmoor.Engine;

/// <summary>Unchanged siblings, cached in as few images as their positions allow.</summary>
internal sealed class UICachedGroup : IDisposable
{
    private const int SteadyFrames = 3;

    /// <summary>Maximum size of an image, in windows. The cover behind a popup is larger, and is drawn as one rectangle.</summary>
    private const float MaxWindows = 4;
    private readonly List<UIObject> shown = [];
    private readonly List<UICachedImage> parts = [];
    private readonly GameRun run;
    private readonly SKMatrix matrix;
    private readonly SKMatrix fromPicture;
    private readonly nint context;
    private SKMatrix lastMatrix;
    private int steady;

    /// <summary>
    /// Renders objects at full size if they are scaled down now, because they are probably still growing. If <paramref name="isInPlace"/> is true,
    /// they keep their present size.
    /// </summary>
    public UICachedGroup(UIComponent owner, List<UIObject> order, int start, int end, SKCanvas canvas, bool isInPlace)
    {
        run = owner.Run;
        context = canvas.Context?.Handle ?? 0;
        matrix = lastMatrix = canvas.TotalMatrix;
        var scale = run.Screen.Scale;
        if (!isInPlace && Texture.ScaleOf(canvas) < scale * 0.99f)
            matrix = SKMatrix.CreateScale(scale, scale);
        fromPicture = matrix.Invert();
        var (waited, regions) = (run.WaitsForImages, run.DirtyRegions);
        (run.UI.CachesImages, run.WaitsForImages, run.DirtyRegions) = (false, true, null);
        for (var i = start; i < end; i++)
        {
            if (!order[i].IsSeen)
                continue;
            shown.Add(order[i]);
            Add(Record(owner, order[i]), order[i]);
            (order[i] as UIComponent)?.ClearImageCache();
        }
        (run.UI.CachesImages, run.WaitsForImages, run.DirtyRegions) = (true, waited, regions);
        foreach (var part in parts)
            part.Finish(canvas.Context, run);
    }

    public bool IsUsed { get; set; }

    /// <summary>Returns true if the cached image shows exactly these objects.</summary>
    public bool Shows(List<UIObject> order, int start, int end)
    {
        var at = 0;
        for (var i = start; i < end; i++)
        {
            if (!order[i].IsSeen)
                continue;
            if (at == shown.Count || shown[at] != order[i])
                return false;
            at++;
        }
        return at == shown.Count;
    }

    /// <summary>
    /// Returns true if the images must be rendered again. Moving images are reused. After the movement they are rendered again, so that they are
    /// sharp.
    /// </summary>
    public bool IsOutdated(SKCanvas canvas)
    {
        var now = canvas.TotalMatrix;
        steady = now == lastMatrix ? steady + 1 : 0;
        lastMatrix = now;
        return now != matrix && steady >= SteadyFrames || context != (canvas.Context?.Handle ?? 0);
    }

    public void Draw(SKCanvas canvas)
    {
        canvas.Save();
        var isPlaced = canvas.TotalMatrix == matrix;
        if (isPlaced)
        {
            canvas.ResetMatrix();
        }
        else
        {
            canvas.Concat(fromPicture);
            run.InvalidateChanged();
        }
        foreach (var part in parts)
            part.Draw(canvas, isPlaced, run);
        canvas.Restore();
    }

    public void Dispose()
    {
        foreach (var part in parts)
            part.Dispose();
    }

    private SKPicture Record(UIComponent owner, UIObject item)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(new SKRect(-8192, -8192, 8192, 8192), true);
        canvas.SetMatrix(matrix);
        owner.DrawChild(item, canvas);
        return recorder.EndRecording();
    }

    private void Add(SKPicture drawing, UIObject item)
    {
        var area = drawing.CullRect;
        // The recorded area of a rotated object is up to three times too large.
        if (UIDrawing.Reach(item) is { } reach)
            area = SKRect.Intersect(area, matrix.PreConcat(item.ToParent.ForCanvas()).MapRect(reach));
        if (area.Width <= 0 || area.Height <= 0)
        {
            drawing.Dispose();
            return;
        }
        if (parts.Count == 0 || !parts[^1].TakesIn(area))
            parts.Add(new UICachedImage(MaxWindows * run.Host.ScreenSize.Width * run.Host.ScreenSize.Height));
        parts[^1].Add(drawing, area);
    }
}
