namespace Quillmoor;

/// <summary>Lets a scene that carries it run at 60 frames a second.</summary>
public sealed class OnDemandRendering : Component
{
    protected override void OnStart() => Run.Clock.TargetFrameRate = 60;
}
