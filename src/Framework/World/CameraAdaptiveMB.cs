namespace Quillmoor;

/// <summary>Adjusts the camera size so that a tall screen shows the full width of the design.</summary>
public sealed class CameraAdaptiveMB : Component
{
    private float size;
    private float aspect;

    /// <summary>The orthographic size for the current window.</summary>
    public float FittingSize => Math.Max(1, ScreenMetrics.ScreenAspect / ScreenMetrics.DesignAspect) * size;

    /// <summary>Sets the orthographic size that fits the design resolution, and adjusts the camera.</summary>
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
