namespace Quillmoor.Engine;

/// <summary>Some neighbours as they looked when they came to rest, in as few pictures as their places allow.</summary>
internal sealed class UIStill : IDisposable
{
    /// <summary>Neighbours share a picture unless it would be this much larger than they are.</summary>
    private const float MostWaste = 1.5f;
    private const float SmallArea = 200 * 200;
    private const float LargestArea = 3000 * 3000;
    private const int FewSteps = 3;

    /// <summary>Curves close to the edge of a picture are drawn a little differently.</summary>
    private const int Edge = 8;
    private const int SteadyFrames = 3;
    private readonly List<UIObject> shown = [];
    private readonly List<Part> parts = [];
    private readonly GameRun run;
    private readonly SKMatrix matrix;
    private readonly SKMatrix fromPicture;
    private readonly nint context;
    private SKMatrix lastMatrix;
    private int steady;

    /// <summary>What is small and not at rest in its place may still grow, so it is drawn as large as it can become.</summary>
    public UIStill(UIComponent owner, List<UIObject> order, int start, int end, SKCanvas canvas, bool isInPlace)
    {
        run = owner.Run;
        context = canvas.Context?.Handle ?? 0;
        matrix = lastMatrix = canvas.TotalMatrix;
        var scale = run.Screen.Scale;
        if (!isInPlace && Texture.ScaleOf(canvas) < scale * 0.99f)
            matrix = SKMatrix.CreateScale(scale, scale);
        fromPicture = matrix.Invert();
        var waited = run.WaitsForPictures;
        (run.UI.KeepsStills, run.WaitsForPictures) = (false, true);
        for (var i = start; i < end; i++)
        {
            if (!order[i].IsSeen)
                continue;
            shown.Add(order[i]);
            Add(Record(owner, order[i]));
            (order[i] as UIComponent)?.ForgetStills();
        }
        (run.UI.KeepsStills, run.WaitsForPictures) = (true, waited);
        foreach (var part in parts)
            part.Finish(canvas.Context);
    }

    public bool IsUsed { get; set; }

    /// <summary>Whether these are the neighbours. One that changed in between has not rested and parted them.</summary>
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

    /// <summary>While everything moves together the pictures move along; once it rests they are drawn anew, pixel for pixel.</summary>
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
            run.Invalidate();
        }
        foreach (var part in parts)
            part.Draw(canvas, isPlaced);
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

    private void Add(SKPicture drawing)
    {
        var area = drawing.CullRect;
        if (area.Width <= 0 || area.Height <= 0)
        {
            drawing.Dispose();
            return;
        }
        if (parts.Count == 0 || !parts[^1].TakesIn(area))
            parts.Add(new Part());
        parts[^1].Add(drawing, area);
    }

    private sealed class Part : IDisposable
    {
        private readonly List<SKPicture> drawings = [];
        private SKRect area;
        private float covered;
        private SKImage? image;

        public bool TakesIn(SKRect other)
        {
            var both = SKRect.Union(area, other);
            var size = both.Width * both.Height;
            return size <= SmallArea || size <= LargestArea && size <= (covered + other.Width * other.Height) * MostWaste;
        }

        public void Add(SKPicture drawing, SKRect place)
        {
            area = drawings.Count == 0 ? place : SKRect.Union(area, place);
            covered = Math.Min(covered + place.Width * place.Height, area.Width * area.Height);
            drawings.Add(drawing);
        }

        /// <summary>What takes only a few steps, or too much room, is drawn step by step as before.</summary>
        public void Finish(GRRecordingContext? context)
        {
            area = new SKRect(MathF.Floor(area.Left) - Edge, MathF.Floor(area.Top) - Edge, MathF.Ceiling(area.Right) + Edge, MathF.Ceiling(area.Bottom) + Edge);
            if (area.Width * area.Height > LargestArea || drawings.Sum(static drawing => drawing.ApproximateOperationCount) <= FewSteps)
                return;
            var info = new SKImageInfo((int)area.Width, (int)area.Height);
            using var surface = context == null ? SKSurface.Create(info) : SKSurface.Create(context, true, info);
            if (surface == null)
                return;
            surface.Canvas.Clear(SKColors.Transparent);
            surface.Canvas.Translate(-area.Left, -area.Top);
            foreach (var drawing in drawings)
                surface.Canvas.DrawPicture(drawing);
            image = surface.Snapshot();
            Forget();
        }

        public void Draw(SKCanvas canvas, bool isPlaced)
        {
            if (image != null)
                canvas.DrawImage(image, area.Left, area.Top, isPlaced ? SKSamplingOptions.Default : Texture.Smooth);
            foreach (var drawing in drawings)
                canvas.DrawPicture(drawing);
        }

        public void Dispose()
        {
            image?.Dispose();
            Forget();
        }

        private void Forget()
        {
            foreach (var drawing in drawings)
                drawing.Dispose();
            drawings.Clear();
        }
    }
}
