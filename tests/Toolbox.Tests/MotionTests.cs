using System.Numerics;
using SkiaSharp;

namespace Quillmoor.Tests;

public sealed class MotionTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();
    private readonly SceneObject item = new("item");

    [Fact]
    public void A_shake_follows_its_curve_and_returns_to_the_start()
    {
        item.LocalPosition = new Vector3(1, 2, 3);
        item.LocalRotation = new Vector3(0, 0, 90);
        var shake = item.Add<ShakePosition>();
        shake.Shake();
        host.Advance(0.1);
        Assert.Equal(2, item.LocalPosition.Y);

        shake.ShakeData = new ShakePositionData("soft");
        shake.Shake();
        host.Advance(0.25);
        shake.Shake();
        Assert.Equal(2.25f, item.LocalPosition.Y, 0.03f);
        host.Advance(0.4);
        Assert.Equal(new Vector3(1, 2, 3), item.LocalPosition);
    }

    [Fact]
    public void An_object_flies_to_its_target_and_is_destroyed()
    {
        var (from, to) = (new SceneObject("from"), new SceneObject("to") { LocalPosition = new Vector3(4, 0, 0) });
        item.Add(new RandomArcsMotionMB { From = from, To = to });
        var follower = new SceneObject("follower").Add<FollowTransformMB>();
        follower.Target = item;
        host.Advance(0.5);
        Assert.InRange(item.Position.X, 0, 5);
        Assert.NotEqual(0, item.Position.Y);
        host.Advance(0.6);
        Assert.Equal((true, 4), (item.IsAlive, follower.Object.Position.X));
        host.Advance(0.3);
        Assert.False(item.IsAlive);
        Assert.Equal(4, follower.Object.Position.X);
    }

    [Theory]
    [InlineData(0, 255, 0)]
    [InlineData(0.2f, 204, 51)]
    [InlineData(1, 0, 255)]
    public void A_fill_replaces_a_part_of_the_picture_with_its_colour(float phase, byte rest, byte strength)
    {
        var renderer = item.Add<SpriteRenderer>();
        renderer.Color = SKColors.White.WithAlpha(100);
        var fill = item.Add<MPBFillColor>();
        fill.SetProperty(SKColors.Red);
        Assert.Equal(SKColors.Empty, renderer.Glow);
        fill.ApplyPropertyBlock(phase);
        Assert.Equal((new SKColor(rest, rest, rest, 100), SKColors.Red.WithAlpha(strength)), (renderer.Color, renderer.Glow));
    }

    public void Dispose() => host.Dispose();
}
