namespace Quillmoor;

public static class GeometryUtil
{
    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>Returns true if a point is inside a quadrilateral, but not on its edge. The corners can be clockwise or counter-clockwise.</summary>
    public static bool IsPointInQuad(Vector2 p, Vector2 a, Vector2 b, Vector2 c, Vector2 d) =>
        Cross(a - b, a - p) * Cross(c - d, c - p) > 0 && Cross(d - a, d - p) * Cross(b - c, b - p) > 0;

    public static bool IsPointInQuad(Vector3 p, IReadOnlyList<Vector3> corners) =>
        IsPointInQuad(Flat(p), Flat(corners[0]), Flat(corners[1]), Flat(corners[2]), Flat(corners[3]));

    private static Vector2 Flat(Vector3 place) => new(place.X, place.Y);
}
