namespace Quillmoor;

/// <summary>One change that goes on with every frame in which it is asked.</summary>
public sealed class SmoothValue
{
    /// <summary>The part of the way, which grows beyond 1.</summary>
    public float Progress { get; private set; }

    /// <summary>What the last approach came to.</summary>
    public float Value { get; private set; }

    private static float Delta => (float)GameRun.Current.Clock.Delta;

    /// <summary>Reaches its end after the duration and stays there.</summary>
    public Vector3 Lerp(Vector3 from, Vector3 to, float duration) => MathUtil.LerpClamped(from, to, Advance(duration));

    public Vector3 LerpUnclamped(Vector3 from, Vector3 to, float duration) => Vector3.Lerp(from, to, Advance(duration));

    /// <summary>The part of the way that a rate makes in this frame.</summary>
    public float Approach(float from, float to, float rate) => Value = from + (to - from) * rate * Delta;

    private float Advance(float duration) => Progress += Delta / duration;
}
