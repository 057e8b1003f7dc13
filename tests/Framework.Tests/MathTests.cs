using System.Numerics;

namespace Quillmoor.Tests;

public sealed class MathTests
{
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0.5f, 0.5f)]
    [InlineData(0.25f, 0.15625f)]
    [InlineData(1.5f, 2)]
    [InlineData(1.75f, 2.5f)]
    [InlineData(9, 3)]
    public void A_curve_goes_through_its_keys_and_stays_level_outside(float time, float value)
    {
        var curve = new Curve(new(2, 3, 2, 0), new(0, 0), new(1, 1, 0, 2));
        Assert.Equal(value, curve.At(time), 0.0001f);
    }

    [Theory]
    [InlineData(2, 0, 0, 4, 0.5f, 2.1213f, 2.1213f)]
    [InlineData(1, 0, -1, 0, 0.5f, 0, 1)]
    [InlineData(0, 0, 2, 0, 0.5f, 1, 0)]
    [InlineData(1, 0, 3, 0, 0.5f, 2, 0)]
    [InlineData(1, 0, 0, 1, 7, 0, 1)]
    public void A_turn_keeps_to_the_arc(float fromX, float fromY, float toX, float toY, float t, float x, float y)
    {
        var place = MathUtil.Slerp(new(fromX, fromY, 0), new(toX, toY, 0), t);
        Assert.True(Vector3.Distance(new(x, y, 0), place) < 0.001f, place.ToString());
    }
}
