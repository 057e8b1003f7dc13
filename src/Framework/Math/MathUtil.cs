using System.Data;

namespace Quillmoor;

/// <summary>Math helpers. Vectors and random values are in the other two files.</summary>
public static partial class MathUtil
{
    public const float InvPI = 1 / MathF.PI;
    public const float Cos15 = 0.9659258f;
    public const float Cos20 = 0.9396926f;
    public const float Cos30 = 0.8660254f;
    public const float Cos35 = 0.81915206f;
    public const float Cos45 = 0.70710677f;
    public const float Cos60 = 0.49999997f;
    public const float Cos75 = 0.25881907f;
    public const float Epsilon = 0.001f;

    /// <summary>Rounds to a number of decimals. Halves are rounded up: -1.5 becomes -1.</summary>
    public static float RoundTo(float value, int digits)
    {
        var unit = Math.Pow(10, digits);
        return (float)(Math.Floor(value * unit + 0.5) / unit);
    }

    public static int RoundHalfUpToInt(float value) => (int)RoundTo(value, 0);

    /// <summary>Rounds to an integer. Halves are rounded to the even neighbour.</summary>
    public static int RoundInt(float value) => (int)MathF.Round(value);

    public static int CeilInt(float value) => (int)MathF.Ceiling(value);

    public static int FloorInt(float value) => (int)MathF.Floor(value);

    public static string ToOneDecimal(float value) => value.ToString("F1", CultureInfo.InvariantCulture);

    public static bool IsOdd(int value) => (value & 1) == 1;

    public static bool IsEven(int value) => !IsOdd(value);

    /// <summary>Returns true if the difference can be a rounding error.</summary>
    public static bool NearlyEqual(float a, float b) =>
        MathF.Abs(a - b) <= MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);

    public static bool NearlyEqualFine(float a, float b) => MathF.Abs(a - b) < Epsilon;

    public static bool NearlyEqualCoarse(float a, float b) => MathF.Abs(a - b) < 0.05f;

    public static float DegToRad(float degrees) => MathF.PI * degrees / 180;

    public static float RadToDeg(float radians) => radians * 180 / MathF.PI;

    /// <summary>Wraps a value into the range from 0 to `length`.</summary>
    public static float WrapClamp(float value, float length) =>
        Math.Clamp(value - MathF.Floor(value / length) * length, 0, length);

    /// <summary>Returns the shortest rotation between two angles, from -180 to 180 degrees.</summary>
    public static float AngleDiff(float from, float to)
    {
        var turn = WrapClamp(to - from, 360);
        return turn > 180 ? turn - 360 : turn;
    }

    public static float StepTowards(float current, float target, float maxStep) =>
        MathF.Abs(target - current) <= maxStep ? target : current + MathF.Sign(target - current) * maxStep;

    public static float TimeToReach(float from, float to, float speed) => MathF.Abs(to - from) / speed;

    /// <summary>Evaluates an expression such as "2 * (3 + 4.5) / -3". Whole numbers have 32 bits, and % needs whole numbers. Throws if it is invalid.</summary>
    public static string Evaluate(string expression) => Convert.ToString(new DataTable().Compute(expression, null), CultureInfo.InvariantCulture)!;

    /// <summary>Returns gradient noise from 0 to 1. The same position always has the same value.</summary>
    public static float Noise2D(float x, float y)
    {
        var (left, top) = (MathF.Floor(x), MathF.Floor(y));
        var (right, down) = (x - left, y - top);
        var upper = float.Lerp(Slope(0, 0), Slope(1, 0), Smooth(right));
        var lower = float.Lerp(Slope(0, 1), Slope(1, 1), Smooth(right));
        return Math.Clamp(0.5f + float.Lerp(upper, lower, Smooth(down)) * MathF.Sqrt(0.5f), 0, 1);

        // Each grid corner has its own gradient direction.
        float Slope(int column, int row)
        {
            var mixed = ((uint)(int)left + (uint)column) * 0x9E3779B1 ^ ((uint)(int)top + (uint)row) * 0x85EBCA77;
            mixed = (mixed ^ mixed >> 15) * 0xC2B2AE3D;
            var (sin, cos) = MathF.SinCos((mixed ^ mixed >> 13) * (2 * MathF.PI / uint.MaxValue));
            return cos * (right - column) + sin * (down - row);
        }

        static float Smooth(float t) => t * t * t * (t * (t * 6 - 15) + 10);
    }
}
