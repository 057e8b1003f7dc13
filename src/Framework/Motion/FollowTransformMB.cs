namespace Quillmoor;

/// <summary>Moves its object to the position of another object in each frame.</summary>
public sealed class FollowTransformMB : Component
{
    public SceneObject? Target { get; set; }

    protected override void OnStart() => Follow();

    protected override void OnUpdate() => Follow();

    private void Follow()
    {
        if (Target is { IsAlive: true })
            Object.Position = Target.Position;
    }
}
