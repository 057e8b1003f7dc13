namespace Quillmoor;

/// <summary>Enlarges the camera's view so that it is at least as wide as the background.</summary>
public sealed class Camera2dBGAdaptiveMB : Component
{
    public float BackgroundWidth { get; set; } = 6.4f;

    protected override void OnStart()
    {
        if (Object.Get<Camera>() is { } camera)
            camera.OrthographicSize = Math.Max(camera.OrthographicSize, BackgroundWidth / camera.Aspect / 2);
    }
}
