namespace Quillmoor;

/// <summary>Calculates points of Bézier curves. `t` is not limited to the range from 0 to 1.</summary>
public static class BezierUtil
{
    public static Vector3 GetPoint(Vector3 p0, Vector3 p1, float t) => Vector3.Lerp(p0, p1, t);

    public static Vector3 GetPoint(Vector3 p0, Vector3 p1, Vector3 p2, float t) =>
        GetPoint(GetPoint(p0, p1, t), GetPoint(p1, p2, t), t);

    public static Vector3 GetPoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) =>
        GetPoint(GetPoint(p0, p1, p2, t), GetPoint(p1, p2, p3, t), t);
}
