using System.Data;
using System.Numerics;

namespace Quillmoor.Tests;

public sealed class MathTests
{
    public static TheoryData<string, float, float> Numbers => new()
    {
        { "rounds halves up", 2.35f, MathUtil.RoundTo(2.345f, 2) },
        { "rounds halves up below zero too", -1, MathUtil.RoundTo(-1.5f, 0) },
        { "wraps a negative value", 350, MathUtil.WrapClamp(-10, 360) },
        { "turns over the top", 20, MathUtil.AngleDiff(350, 10) },
        { "turns back over the top", -20, MathUtil.AngleDiff(10, 350) },
        { "steps no further than the target", 3, MathUtil.StepTowards(2, 3, 5) },
        { "steps down", 1.5f, MathUtil.StepTowards(2, -3, 0.5f) },
        { "a negative step moves away", -1, MathUtil.StepTowards(Vector3.Zero, Vector3.UnitX, -1).X },
        { "takes a turned point's height", 1, MathUtil.RotateAround2D(Vector2.Zero, Vector2.UnitX, 90).Y },
        { "keeps a point within reach", 6, MathUtil.ClampDistance(new(9, 0, 0), new(2, 0, 0), 2, 2).X },
        { "goes along the only direction on a tie", 1, MathUtil.SnapToAxisXZ(new(1, 0, 1)).Z },
        { "looks at the ground only", -1, MathUtil.SnapToAxisXZ(new(-2, 5, 1)).X },
    };

    [Theory]
    [MemberData(nameof(Numbers))]
    public void Math_helpers_return_the_expected_value(string what, float expected, float value) =>
        Assert.True(MathF.Abs(expected - value) < 0.0001f, $"{what}: {value}");

    [Theory]
    [InlineData("1 + 2*3", "7")]
    [InlineData("-(1 + 2) * -3 / 2", "4.5")]
    [InlineData("10 - 4 - 3", "3")]
    [InlineData(" 7 % 4 ", "3")]
    [InlineData("1 +", null)]
    [InlineData("(1", null)]
    [InlineData("1 2", null)]
    public void An_expression_is_evaluated(string text, string? value)
    {
        if (value == null)
            Assert.ThrowsAny<DataException>(() => MathUtil.Evaluate(text));
        else
            Assert.Equal(value, MathUtil.Evaluate(text));
    }

    [Theory]
    [InlineData(2, 0, 0, 4, 0.5f, 2.1213f, 2.1213f)]
    [InlineData(1, 0, -1, 0, 0.5f, 0, 1)]
    [InlineData(0, 0, 2, 0, 0.5f, 1, 0)]
    [InlineData(1, 0, 3, 0, 0.5f, 2, 0)]
    [InlineData(1, 0, 0, 1, 7, 0, 1)]
    public void Slerp_follows_an_arc(float fromX, float fromY, float toX, float toY, float t, float x, float y)
    {
        var place = MathUtil.Slerp(new(fromX, fromY, 0), new(toX, toY, 0), t);
        Assert.True(Vector3.Distance(new(x, y, 0), place) < 0.001f, place.ToString());
    }

    [Fact]
    public void Noise_is_smooth()
    {
        var values = Enumerable.Range(0, 1000).Select(static i => MathUtil.Noise2D(i * 0.05f - 20, i * 0.02f)).ToList();
        Assert.All(values, static value => Assert.InRange(value, 0, 1));
        Assert.All(values.Zip(values.Skip(1)), static pair => Assert.InRange(pair.First - pair.Second, -0.15f, 0.15f));
        Assert.True(values.Max() - values.Min() > 0.5f);
    }
}
