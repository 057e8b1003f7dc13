namespace Quillmoor;

/// <summary>The strength of a shake over time. Both are from 0 to 1.</summary>
public sealed record ShakePositionData(string Name) : DataAsset(Name)
{
    public Curve ShakeCurve { get; init; } = new(new CurveKey(0, 0), new CurveKey(1, 1));
}
