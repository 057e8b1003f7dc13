namespace Quillmoor;

/// <summary>Saves a screenshot in the home folder.</summary>
public sealed class ScreenshotMgr : BaseMonoMgr<ScreenshotMgr>
{
    public string FileName { get; set; } = "Screenshot.png";

    /// <summary>The captured area in pixels, from the lower left corner.</summary>
    public SKRectI Area { get; set; } = SKRectI.Create(0, 0, Screen.DesignWidth, Screen.DesignHeight);

    public void CaptureScreenshot() => StartRoutine(Capture(null));

    public void CustomCaptureScreenshot() => StartRoutine(Capture(Area));

    private IEnumerator Capture(SKRectI? area)
    {
        yield return WaitCache.EndOfFrame;
        var isNew = Run.NeedsDraw;
        using var screen = Run.Picture();
        // Capturing cleared the redraw flag, but the window has not shown this frame yet.
        if (isNew)
            Run.Invalidate();
        var whole = screen.Info.Rect;
        var taken = area is { } part
            ? SKRectI.Intersect(whole, SKRectI.Create(part.Left, whole.Height - part.Top - part.Height, part.Width, part.Height))
            : whole;
        if (taken.IsEmpty)
            yield break;
        using var picture = screen.Subset(taken);
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(Path.Combine(Run.Options.HomeFolder, Path.GetFileName(FileName)), png.ToArray());
    }
}
