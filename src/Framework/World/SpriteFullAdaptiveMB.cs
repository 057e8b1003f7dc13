namespace Quillmoor;

/// <summary>Scales its sprite so that it fills the view of the main camera.</summary>
public sealed class SpriteFullAdaptiveMB : Component
{
    public float Distance { get; set; } = 1;

    /// <summary>True to keep the aspect ratio. The sprite then extends beyond two edges.</summary>
    public bool KeepsShape { get; set; }

    protected override void OnWake()
    {
        CameraMgr.Instance.MainCamera?.Object.Rotation = 0;
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        if (CameraMgr.Instance.MainCamera is not { IsAlive: true } camera
            || Object.Get<SpriteRenderer>() is not { Bounds: { Width: > 0, Height: > 0 } bounds })
            return;
        var height = 2 * camera.OrthographicSize;
        Object.Position = camera.Object.Position with { Z = Distance };
        var scale = new Vector2(height * camera.Aspect / bounds.Width, height / bounds.Height);
        if (KeepsShape)
            scale = new Vector2(Math.Max(scale.X, scale.Y));
        Object.LocalScale = new Vector3(scale, 1);
    }
}
