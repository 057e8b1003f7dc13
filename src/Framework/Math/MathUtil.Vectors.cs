namespace Quillmoor;

public static partial class MathUtil
{
    public static Vector3 Right => Vector3.UnitX;

    public static Vector3 Up => Vector3.UnitY;

    public static Vector3 Forward => Vector3.UnitZ;

    public static Vector2 Right2D => Vector2.UnitX;

    public static Vector2 Up2D => Vector2.UnitY;

    /// <summary>Converts two or three numbers to a vector. Returns zero for any other count.</summary>
    public static Vector3 ToVector3(float[]? values) => values switch
    {
        [var x, var y] => new Vector3(x, y, 0),
        [var x, var y, var z] => new Vector3(x, y, z),
        _ => Vector3.Zero,
    };

    public static Vector2 ToVector2(float[]? values) => values is [var x, var y] ? new Vector2(x, y) : Vector2.Zero;

    /// <summary>Returns a scale for x and y.</summary>
    public static Vector3 Scale2D(float value, float z = 1) => new(value, value, z);

    public static float Distance2D(Vector2 a, Vector2 b) => Vector2.Distance(a, b);

    public static float SqrDistance2D(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b);

    public static float SqrDistance(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b);

    public static bool SamePosition(Vector3 a, Vector3 b) => SqrDistance(a, b) == 0;

    public static bool WithinDistance(Vector3 a, Vector3 b, float radius) => SqrDistance(a, b) <= radius * radius;

    public static float TimeToReach(Vector3 from, Vector3 to, float speed) => Vector3.Distance(from, to) / speed;

    /// <summary>Moves a point towards a target without passing it. A negative step moves it away.</summary>
    public static Vector3 StepTowards(Vector3 current, Vector3 target, float maxStep)
    {
        var distance = Vector3.Distance(current, target);
        return distance == 0 || maxStep >= distance ? target : current + (target - current) / distance * maxStep;
    }

    /// <summary>Moves an object for one frame. Returns true if it has arrived.</summary>
    public static bool StepTransformTowards(SceneObject mover, Vector3 target, float arriveDistance, float speed)
    {
        mover.Position = StepTowards(mover.Position, target, speed * (float)mover.Run.Clock.Delta);
        return WithinDistance(mover.Position, target, arriveDistance);
    }

    /// <summary>Normalises a vector and returns its previous length. A zero vector stays zero.</summary>
    public static float NormalizeWithLength(ref Vector3 vector)
    {
        var length = vector.Length();
        if (length > 0)
            vector /= length;
        return length;
    }

    public static Vector3 ClampDistance(Vector3 point, Vector3 centre, float maxDistance, float scale = 1) =>
        WithinDistance(point, centre, maxDistance * scale) ? point : StepTowards(centre, point, maxDistance * scale);

    /// <summary>Returns the nearest of the four axis directions on the ground plane.</summary>
    public static Vector3 SnapToAxisXZ(Vector3 direction) => MathF.Abs(direction.X) > MathF.Abs(direction.Z)
        ? direction.X > 0 ? Right : -Right
        : direction.Z > 0 ? Forward : -Forward;

    /// <summary>Rotates a point around a pivot, counter-clockwise. The angle is in degrees.</summary>
    public static Vector2 RotateAround2D(Vector2 pivot, Vector2 point, float angle) =>
        Vector2.Transform(point, Matrix3x2.CreateRotation(DegToRad(angle), pivot));

    public static Vector3 LerpClamped(Vector3 from, Vector3 to, float t) => Vector3.Lerp(from, to, Math.Clamp(t, 0, 1));

    /// <summary>Interpolates between two vectors along an arc. Direction and length change evenly. Opposite vectors rotate in the screen plane.</summary>
    public static Vector3 Slerp(Vector3 from, Vector3 to, float t)
    {
        t = Math.Clamp(t, 0, 1);
        var length = float.Lerp(from.Length(), to.Length(), t);
        var start = Vector3.Normalize(from);
        var end = Vector3.Normalize(to);
        var cos = Math.Clamp(Vector3.Dot(start, end), -1, 1);
        // The directions are almost equal, or one vector is zero and the cosine is NaN.
        if (!(cos < 0.99999f))
            return Vector3.Lerp(from, to, t);
        var side = cos > -0.99999f ? end - start * cos : new Vector3(-start.Y, start.X, 0);
        if (side == Vector3.Zero)
            side = Vector3.UnitX;
        var (sin, along) = MathF.SinCos(MathF.Acos(cos) * t);
        return (start * along + Vector3.Normalize(side) * sin) * length;
    }
}
