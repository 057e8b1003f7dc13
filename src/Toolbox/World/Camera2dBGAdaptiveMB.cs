namespace Quillmoor;

/// <summary>Widens its camera until a background of a given width fills the view.</summary>
public sealed class Camera2dBGAdaptiveMB : Component
{
    public float BackgroundWidth { get; set; } = 6.4f;

    protected override void OnStart()
    {
        if (Object.Get<Camera>() is { } camera)
            camera.OrthographicSize = Math.Max(camera.OrthographicSize, BackgroundWidth / camera.Aspect / 2);
    }
}
