/*
 * Maps the elapsed fraction of a tween's loop to the progress that its callback receives. At picks
 * the formula; Linear and undefined values return the fraction unchanged. Out curves are In curves
 * turned around, 1 - f(1 - t), and t is not clamped here.
 */
namespace Quillmoor.Engine;

public enum Ease
{
    Linear, SineIn, SineOut, SineInOut, QuadIn, QuadOut, QuadInOut, CubicIn, CubicOut, CubicInOut,
    QuartIn, QuartOut, QuartInOut, QuintIn, QuintOut, QuintInOut, BackIn, BackOut, BackInOut, ElasticOut, BounceOut,
}

public static class Easing
{
    /// <summary>
    /// Default for the Back curves, the only ones that use it.
    /// </summary>
    public const float Overshoot = 1.70158f;

    /// <summary>Returns the progress for a fraction of the duration. Some curves exceed 0 and 1.</summary>
    public static float At(Ease ease, float t, float overshoot = Overshoot) => ease switch
    {
        Ease.SineIn => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.SineOut => MathF.Sin(t * MathF.PI / 2),
        Ease.SineInOut => (1 - MathF.Cos(t * MathF.PI)) / 2,
        Ease.QuadIn => t * t,
        Ease.QuadOut => 1 - (1 - t) * (1 - t),
        Ease.QuadInOut => InOut(t, static x => x * x),
        Ease.CubicIn => t * t * t,
        Ease.CubicOut => 1 - MathF.Pow(1 - t, 3),
        Ease.CubicInOut => InOut(t, static x => x * x * x),
        Ease.QuartIn => MathF.Pow(t, 4),
        Ease.QuartOut => 1 - MathF.Pow(1 - t, 4),
        Ease.QuartInOut => InOut(t, static x => MathF.Pow(x, 4)),
        Ease.QuintIn => MathF.Pow(t, 5),
        Ease.QuintOut => 1 - MathF.Pow(1 - t, 5),
        Ease.QuintInOut => InOut(t, static x => MathF.Pow(x, 5)),
        Ease.BackIn => Back(t, overshoot),
        Ease.BackOut => 1 - Back(1 - t, overshoot),
        Ease.BackInOut => t < 0.5f ? Back(t * 2, overshoot * 1.525f) / 2 : 1 - Back(2 - t * 2, overshoot * 1.525f) / 2,
        Ease.ElasticOut => t is <= 0 or >= 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((t - 0.075f) * 2 * MathF.PI / 0.3f) + 1,
        Ease.BounceOut => Bounce(t),
        _ => t,
    };

    /// <summary>
    /// Negative until t reaches overshoot / (overshoot + 1), about 0.63 by default, then rises to
    /// 1.
    /// </summary>
    private static float Back(float t, float overshoot) => t * t * ((overshoot + 1) * t - overshoot);

    /// <summary>
    /// Joins a half-size rise and its mirror image at 0.5. With x * x, 0.25 gives 0.125 and 0.75
    /// gives 0.875.
    /// </summary>
    private static float InOut(float t, Func<float, float> rise) => t < 0.5f ? rise(t * 2) / 2 : 1 - rise(2 - t * 2) / 2;

    /// <summary>
    /// Four parabolas. Each assignment shifts t before the second factor reads it, so the shifted
    /// value is squared: 0.5 becomes about -0.045, giving 0.766.
    /// </summary>
    private static float Bounce(float t)
    {
        const float strength = 7.5625f;
        const float part = 2.75f;
        if (t < 1 / part)
            return strength * t * t;
        if (t < 2 / part)
            return strength * (t -= 1.5f / part) * t + 0.75f;
        if (t < 2.5f / part)
            return strength * (t -= 2.25f / part) * t + 0.9375f;
        return strength * (t -= 2.625f / part) * t + 0.984375f;
    }
}
