namespace Quillmoor;

public static partial class MathUtil
{
    /// <summary>From one arrow to another along an arc: direction and length change evenly. Opposite ones turn in the plane of the screen.</summary>
    public static Vector3 Slerp(Vector3 from, Vector3 to, float t)
    {
        t = Math.Clamp(t, 0, 1);
        var length = float.Lerp(from.Length(), to.Length(), t);
        var start = Vector3.Normalize(from);
        var end = Vector3.Normalize(to);
        var cos = Math.Clamp(Vector3.Dot(start, end), -1, 1);
        // Nearly one direction, or none at all: then the cosine is not a number.
        if (!(cos < 0.99999f))
            return Vector3.Lerp(from, to, t);
        var side = cos > -0.99999f ? end - start * cos : new Vector3(-start.Y, start.X, 0);
        if (side == Vector3.Zero)
            side = Vector3.UnitX;
        var (sin, along) = MathF.SinCos(MathF.Acos(cos) * t);
        return (start * along + Vector3.Normalize(side) * sin) * length;
    }
}
