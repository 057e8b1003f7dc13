namespace Quillmoor;

/// <summary>Keeps the design's width in view on a screen that is taller than the design.</summary>
public sealed class CameraAdaptiveMB : Component
{
    private float size;
    private float aspect;

    /// <summary>The orthographic size for the window as it is now.</summary>
    public float FittingSize => Math.Max(1, ScreenMetrics.ScreenAspect / ScreenMetrics.DesignAspect) * size;

    /// <summary>Takes the orthographic size that the design itself needs.</summary>
    public void DoAdaptive(float size)
    {
        this.size = size;
        Fit();
    }

    protected override void OnUpdate()
    {
        if (aspect != ScreenMetrics.ScreenAspect)
            Fit();
    }

    private void Fit()
    {
        aspect = ScreenMetrics.ScreenAspect;
        if (size > 0 && Object.Get<Camera>() is { } camera)
            camera.OrthographicSize = FittingSize;
    }
}
