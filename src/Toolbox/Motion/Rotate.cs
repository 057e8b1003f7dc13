namespace Quillmoor;

/// <summary>Rotates its object around the vertical axis.</summary>
public sealed class Rotate : Component
{
    private const float DegreesPerSecond = 100;
    private Vector3 angles;

    protected override void OnStart() => angles = Object.LocalRotation;

    protected override void OnUpdate()
    {
        angles.Y += DegreesPerSecond * (float)Run.Clock.Delta;
        Object.LocalRotation = angles;
    }
}
