namespace Quillmoor;

/// <summary>An interpolation that advances by one frame with each call.</summary>
public sealed class SmoothValue
{
    /// <summary>The progress. Can exceed 1.</summary>
    public float Progress { get; private set; }

    /// <summary>The last result of `Approach`.</summary>
    public float Value { get; private set; }

    private static float Delta => (float)GameRun.Current.Clock.Delta;

    /// <summary>Interpolates from `from` to `to` and stays there when the duration is over.</summary>
    public Vector3 Lerp(Vector3 from, Vector3 to, float duration) => MathUtil.LerpClamped(from, to, Advance(duration));

    public Vector3 LerpUnclamped(Vector3 from, Vector3 to, float duration) => Vector3.Lerp(from, to, Advance(duration));

    /// <summary>Returns a value between `from` and `to`. `rate` is the fraction of the distance per second.</summary>
    public float Approach(float from, float to, float rate) => Value = from + (to - from) * rate * Delta;

    private float Advance(float duration) => Progress += Delta / duration;
}
