#pragma warning disable RS0030 // Blocks only until the first image is ready, because there is nothing else to show

namespace Quillmoor.Engine;

/// <summary>A vector image. It is rendered to pixels on another thread, once for each power of two of its scale.</summary>
internal sealed class VectorTexture : Texture
{
    private const float Tolerance = 1.02f;
    private const int MinStep = -2;
    private const int MaxStep = 3;
    private const float MaxSide = 4096;
    private readonly GameRun run;
    private readonly SKPicture picture;
    private readonly Task<SKImage>?[] images = new Task<SKImage>?[MaxStep - MinStep + 1];

    /// <summary>
    /// Finished images. The whole frame is redrawn when an image is finished, because a partly drawn frame would mix the old and the new one.
    /// </summary>
    private readonly HashSet<Task<SKImage>> ready = [];
    private Task<SKImage>? shown;
    private float drawnFor;

    private VectorTexture(GameRun run, SKPicture picture)
    {
        this.run = run;
        this.picture = picture;
        _ = Image(0);
    }

    public override float Width => picture.CullRect.Width;

    public override float Height => picture.CullRect.Height;

    internal override long Bytes => images.Sum(static image =>
        image is { IsCompletedSuccessfully: true, Result.Handle: not 0 } ? image.Result.Info.BytesSize64 : 0);

    /// <summary>Records a drawing as a texture.</summary>
    public static VectorTexture Record(GameRun run, Vector2 size, Action<SKCanvas> draw)
    {
        using var recorder = new SKPictureRecorder();
        draw(recorder.BeginRecording(new SKRect(0, 0, size.X, size.Y)));
        return new VectorTexture(run, recorder.EndRecording());
    }

    /// <summary>Reads a recorded drawing. Returns null if the file contains none.</summary>
    public static VectorTexture? Read(GameRun run, ResourceFile file) =>
        SKPicture.Deserialize(file.ReadData()) is { CullRect: { Width: > 0, Height: > 0 } } picture
            ? new VectorTexture(run, picture) { Name = file.Path }
            : null;

    public override void Dispose()
    {
        Forget(except: null);
        base.Dispose();
    }

    internal override void DrawAtOnce(SKCanvas canvas, SKRect into)
    {
        canvas.Save();
        canvas.Translate(into.Left, into.Top);
        canvas.Scale(into.Width / Width, into.Height / Height);
        canvas.DrawPicture(picture, -picture.CullRect.Left, -picture.CullRect.Top);
        canvas.Restore();
    }

    /// <summary>Returns the previous image until the sharper one is ready.</summary>
    internal override SKImage ImageFor(float scale)
    {
        var wanted = Image((int)MathF.Ceiling(MathF.Log2(Math.Max(scale, 1e-3f) / run.Screen.Scale / Tolerance)));
        if (shown != null && !ready.Contains(wanted))
            return (run.WaitsForImages ? wanted : shown).Result;
        if (wanted == shown)
            return shown.Result;
        if (shown != null && !images.Contains(shown))
            Release(shown);
        shown = wanted;
        return wanted.Result;
    }

    /// <summary>Returns the image for the window's scale times 2 to the power of <paramref name="step"/>.</summary>
    private Task<SKImage> Image(int step)
    {
        if (drawnFor != run.Screen.Scale)
        {
            Forget(except: shown);
            drawnFor = run.Screen.Scale;
        }
        step = Math.Clamp(step, MinStep, MaxStep);
        return images[step - MinStep] ??= Start(drawnFor * MathF.Pow(2, step));
    }

    private Task<SKImage> Start(float scale)
    {
        var drawing = Task.Factory.StartNew(() => Draw(picture, scale), default, default, run.ImageScheduler);
        drawing.ContinueWith(_ => run.MainThread.Post(() => Show(drawing)), TaskContinuationOptions.ExecuteSynchronously);
        return drawing;
    }

    private void Show(Task<SKImage> drawing)
    {
        if (images.Contains(drawing))
            ready.Add(drawing);
        run.Invalidate();
    }

    private void Forget(Task<SKImage>? except)
    {
        foreach (var image in images)
        {
            if (image != null && image != except)
                Release(image);
        }
        Array.Clear(images);
        ready.Clear();
    }

    private static void Release(Task<SKImage> image) => image.ContinueWith(static done => done.Result.Dispose(), TaskScheduler.Default);

    private static SKImage Draw(SKPicture picture, float scale)
    {
        var size = picture.CullRect;
        scale = Math.Min(scale, MaxSide / Math.Max(size.Width, size.Height));
        var (width, height) = (Math.Max(1, (int)MathF.Round(size.Width * scale)), Math.Max(1, (int)MathF.Round(size.Height * scale)));
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Scale(width / size.Width, height / size.Height);
        surface.Canvas.Translate(-size.Left, -size.Top);
        surface.Canvas.DrawPicture(picture);
        return surface.Snapshot();
    }
}
