namespace Quillmoor;

/// <summary>A value over time, interpolated smoothly between keys. Constant before the first and after the last key.</summary>
public sealed class Curve(params CurveKey[] keys)
{
    public IReadOnlyList<CurveKey> Keys { get; } = [.. keys.OrderBy(static key => key.Time)];

    public float At(float time)
    {
        if (Keys.Count == 0)
            return 0;
        if (time <= Keys[0].Time)
            return Keys[0].Value;
        for (var i = 1; i < Keys.Count; i++)
            if (time < Keys[i].Time)
                return Between(Keys[i - 1], Keys[i], time);
        return Keys[^1].Value;
    }

    private static float Between(CurveKey from, CurveKey to, float time)
    {
        var seconds = to.Time - from.Time;
        var t = (time - from.Time) / seconds;
        var rise = t * t * (3 - 2 * t);
        return from.Value + (to.Value - from.Value) * rise
            + (from.SlopeAfter * t * (1 - t) * (1 - t) - to.SlopeBefore * t * t * (1 - t)) * seconds;
    }
}

/// <summary>A key of a curve. The slopes are the rates of change before and after the key.</summary>
public readonly record struct CurveKey(float Time, float Value, float SlopeBefore = 0, float SlopeAfter = 0);
