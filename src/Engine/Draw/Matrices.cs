/*
 * Converts transformations between Matrix3x2, which multiplies row vectors, and SKMatrix, which
 * multiplies column vectors, so M12 becomes SkewY and M21 becomes SkewX.
 */
namespace Quillmoor.Engine;

internal static class Matrices
{
    public static SKMatrix ForCanvas(this Matrix3x2 place) => new(place.M11, place.M21, place.M31, place.M12, place.M22, place.M32, 0, 0, 1);

    /// <summary>Returns the current transformation of the canvas.</summary>
    public static Matrix3x2 Place(this SKCanvas canvas)
    {
        var now = canvas.TotalMatrix;
        return new Matrix3x2(now.ScaleX, now.SkewY, now.SkewX, now.ScaleY, now.TransX, now.TransY);
    }
}
