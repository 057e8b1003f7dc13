namespace Quillmoor;

/// <summary>Moves an object towards a target for one frame. The upper side of the object is its front.</summary>
public static class MoveUtil
{
    /// <summary>Turns to the target immediately. If the image does not face up, `angleOffset` corrects the angle.</summary>
    public static void Chase2D(SceneObject mover, SceneObject target, float speed, float angleOffset = 0)
    {
        Face(mover, target.Position - mover.Position, angleOffset);
        MoveForward(mover, speed);
    }

    /// <summary>Turns to the target gradually and faster when it is near, so that the path is a curve.</summary>
    public static void Steer(SceneObject mover, SceneObject target, float speed)
    {
        var way = target.Position - mover.Position;
        if (way != Vector3.Zero)
            Face(mover, MathUtil.Slerp(Front(mover), way, 0.5f / way.Length()));
        MoveForward(mover, speed);
    }

    private static void Face(SceneObject mover, Vector3 direction, float angleOffset = 0) =>
        mover.Rotation = 360 - MathUtil.RadToDeg(MathF.Atan2(direction.X, direction.Y)) + angleOffset;

    private static void MoveForward(SceneObject mover, float speed) => mover.Position += Front(mover) * speed * (float)mover.Run.Clock.Delta;

    private static Vector3 Front(SceneObject mover)
    {
        var (sin, cos) = MathF.SinCos(MathUtil.DegToRad(mover.Rotation));
        return new Vector3(-sin, cos, 0);
    }
}
