using System.Numerics;

namespace Quillmoor.Tests;

public sealed class MathTests
{
    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(2, -8)]
    public void A_quadratic_curve_continues_beyond_its_end(float t, float height) =>
        Assert.Equal(height, BezierUtil.GetPoint(default, new(1, 2, 0), new(2, 0, 0), t).Y, 0.0001f);

    [Fact]
    public void A_cubic_curve_is_calculated() =>
        Assert.Equal(0.75f, BezierUtil.GetPoint(default, new(0, 1, 0), new(1, 1, 0), new(1, 0, 0), 0.5f).Y, 0.0001f);

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0.5f, 0.5f)]
    [InlineData(0.25f, 0.15625f)]
    [InlineData(1.5f, 2)]
    [InlineData(1.75f, 2.5f)]
    [InlineData(9, 3)]
    public void A_curve_passes_through_its_keys_and_is_constant_outside(float time, float value)
    {
        var curve = new Curve(new(2, 3, 2, 0), new(0, 0), new(1, 1, 0, 2));
        Assert.Equal(value, curve.At(time), 0.0001f);
    }

    [Theory]
    [InlineData(0.5f, 0.5f, true)]
    [InlineData(1, 0.5f, false)]
    [InlineData(1.5f, 0.5f, false)]
    public void A_point_in_a_quadrilateral_is_found_in_both_directions(float x, float y, bool isInside)
    {
        Vector3[] corners = [new(0, 0, 0), new(1, 0, 0), new(1, 1, 0), new(0, 1, 0)];
        Assert.Equal(isInside, GeometryUtil.IsPointInQuad(new(x, y, 0), corners));
        Assert.Equal(isInside, GeometryUtil.IsPointInQuad(new(x, y, 0), [.. corners.Reverse()]));
    }

    [Fact]
    public void Items_are_sorted_by_a_number()
    {
        List<string> words = ["three", "a", "four", "to"];
        SortUtil.SortByKey(words, static word => word.Length);
        Assert.Equal(["a", "to", "four", "three"], words);
    }

    [Fact]
    public void An_interpolation_advances_with_each_frame()
    {
        using var host = TestHost.Create();
        host.Advance(0.1);
        var (value, frame) = (new SmoothValue(), (float)GameRun.Current.Clock.Delta);
        Assert.Equal(frame * 10, value.Lerp(default, Vector3.UnitX, 0.1f).X, 0.0001f);
        Assert.Equal(1, value.Lerp(default, Vector3.UnitX, frame / 2).X);
        Assert.True(value.LerpUnclamped(default, Vector3.UnitX, 1).X > 2);
        Assert.Equal(20 * frame, value.Approach(0, 10, 2), 0.0001f);
    }

    [Fact]
    public void An_object_moves_towards_its_target()
    {
        using var host = TestHost.Create();
        host.Advance(0.1);
        var (mover, target) = (new SceneObject("mover"), new SceneObject("target") { Position = new(5, 0, 0) });
        MoveUtil.Chase2D(mover, target, speed: 1);
        Assert.Equal(270, mover.Rotation, 0.001f);
        Assert.Equal((float)GameRun.Current.Clock.Delta, mover.Position.X, 0.0001f);
        target.Position = mover.Position + new Vector3(0, 0.5f, 0);
        MoveUtil.Steer(mover, target, speed: 1);
        Assert.Equal(360, mover.Rotation, 0.001f);
        MoveUtil.Steer(mover, mover, speed: 0);
        Assert.Equal(360, mover.Rotation, 0.001f);
    }
}
