namespace Quillmoor;

/// <summary>Sets the target frame rate to 60.</summary>
public sealed class OnDemandRendering : Component
{
    protected override void OnStart() => Run.Clock.TargetFrameRate = 60;
}
