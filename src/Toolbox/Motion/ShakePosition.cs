namespace Quillmoor;

/// <summary>Shakes its object along a direction. It returns to its position at the end.</summary>
public sealed class ShakePosition : Component
{
    private Routine? shaking;

    public ShakePositionData? ShakeData { get; set; }

    /// <summary>The direction in local coordinates.</summary>
    public Vector3 Direction { get; set; } = Vector3.UnitX;

    public double Duration { get; set; } = 0.5;

    public float Magnitude { get; set; } = 0.5f;

    /// <summary>Starts to shake. Ignored if the object is already shaking.</summary>
    public void Shake()
    {
        if (ShakeData != null && shaking is not { IsDone: false })
            shaking = StartRoutine(Shake(ShakeData.ShakeCurve));
    }

    private IEnumerator Shake(Curve curve)
    {
        var rest = Object.LocalPosition;
        var way = Vector3.Transform(Direction, Matrix4x4.CreateRotationZ(MathUtil.DegToRad(Object.Rotation))) * Magnitude;
        try
        {
            for (var elapsed = 0.0; elapsed <= Duration;)
            {
                yield return WaitCache.EndOfFrame;
                elapsed += Run.Clock.Delta;
                Object.LocalPosition = rest + way * curve.At((float)(elapsed / Duration));
            }
        }
        finally
        {
            Object.LocalPosition = rest;
        }
    }
}
