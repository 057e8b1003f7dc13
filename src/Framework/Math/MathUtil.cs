namespace Quillmoor;

/// <summary>Rounding, comparing, angles; vectors and random choices are in the other two files.</summary>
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

    /// <summary>To some decimals, halves up: -1.5 is -1.</summary>
    public static float RoundTo(float value, int digits)
    {
        var unit = Math.Pow(10, digits);
        return (float)(Math.Floor(value * unit + 0.5) / unit);
    }

    public static int RoundHalfUpToInt(float value) => (int)RoundTo(value, 0);

    /// <summary>Halves go to the even neighbour.</summary>
    public static int RoundInt(float value) => (int)MathF.Round(value);

    public static int CeilInt(float value) => (int)MathF.Ceiling(value);

    public static int FloorInt(float value) => (int)MathF.Floor(value);

    public static string ToOneDecimal(float value) => value.ToString("F1", CultureInfo.InvariantCulture);

    public static bool IsOdd(int value) => (value & 1) == 1;

    public static bool IsEven(int value) => !IsOdd(value);

    /// <summary>Whether two numbers differ by no more than what calculating with them may lose.</summary>
    public static bool NearlyEqual(float a, float b) =>
        MathF.Abs(a - b) <= MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);

    public static bool NearlyEqualFine(float a, float b) => MathF.Abs(a - b) < Epsilon;

    public static bool NearlyEqualCoarse(float a, float b) => MathF.Abs(a - b) < 0.05f;

    public static float DegToRad(float degrees) => MathF.PI * degrees / 180;

    public static float RadToDeg(float radians) => radians * 180 / MathF.PI;

    /// <summary>Begins again at 0 behind each length.</summary>
    public static float WrapClamp(float value, float length) =>
        Math.Clamp(value - MathF.Floor(value / length) * length, 0, length);

    /// <summary>The shorter turn from one angle to another, -180 to 180 degrees.</summary>
    public static float AngleDiff(float from, float to)
    {
        var turn = WrapClamp(to - from, 360);
        return turn > 180 ? turn - 360 : turn;
    }

    public static float StepTowards(float current, float target, float maxStep) =>
        MathF.Abs(target - current) <= maxStep ? target : current + MathF.Sign(target - current) * maxStep;

    public static float TimeToReach(float from, float to, float speed) => MathF.Abs(to - from) / speed;

    /// <summary>The value of a sum like "2 * (3 + 4.5) / -3"; a text that is none fails.</summary>
    public static string Evaluate(string expression) => new Expression(expression).Evaluate().ToString(CultureInfo.InvariantCulture);

    /// <summary>Smooth chance: near places get near values, 0 to 1, the same each time.</summary>
    public static float Noise2D(float x, float y)
    {
        var (left, top) = (MathF.Floor(x), MathF.Floor(y));
        var (right, down) = (x - left, y - top);
        var upper = float.Lerp(Slope(0, 0), Slope(1, 0), Smooth(right));
        var lower = float.Lerp(Slope(0, 1), Slope(1, 1), Smooth(right));
        return Math.Clamp(0.5f + float.Lerp(upper, lower, Smooth(down)) * MathF.Sqrt(0.5f), 0, 1);

        // Each corner of the grid rises in a direction of its own.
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
