using System.Numerics;

namespace Quillmoor.Tests;

public sealed class PhysicsTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();
    private readonly BoxCollider area;

    public PhysicsTests()
    {
        var item = new SceneObject("box") { LocalPosition = new Vector3(5, 0, 0), LocalRotation = new Vector3(0, 0, 90) };
        area = item.Add<BoxCollider>();
        (area.Size, area.Offset) = (new Vector2(4, 2), new Vector2(1, 0));
    }

    public void Dispose() => host.Dispose();

    /// <summary>The rotated collider covers x from 4 to 6 and y from -1 to 3.</summary>
    [Theory]
    [InlineData(0, 0, 0.5f, 1, 0, 3.4f, false)]
    [InlineData(0, 0, 0.5f, 1, 0, 3.6f, true)]
    [InlineData(0, 0, 0.5f, 1, 0, float.PositiveInfinity, true)]
    [InlineData(0, 3.6f, 0.5f, 1, 0, float.PositiveInfinity, false)]
    [InlineData(0, 3.6f, 0.5f, 1, 0, 100, false)]
    [InlineData(5, 1, 0.1f, 0, 0, 0, true)]
    [InlineData(0, 0, 0.5f, -1, 0, 100, false)]
    public void A_moving_circle_hits_the_colliders_on_its_path(
        float x, float y, float radius, float alongX, float alongY, float distance, bool touches)
    {
        var hits = new List<BoxCollider>();
        Assert.Equal(touches, PhysicsUtil.CircleCast2D(new Vector2(x, y), radius, new Vector2(alongX, alongY), distance, 1, hits));
        Assert.Equal(touches ? [area] : [], hits);
        Assert.False(PhysicsUtil.CircleCast2D(new Vector2(x, y), radius, new Vector2(alongX, alongY), distance, layerMask: 2));
    }

    [Fact]
    public void A_long_collider_is_hit_far_from_its_centre()
    {
        area.Size = new Vector2(2, 400);
        Assert.True(PhysicsUtil.CircleCast2D(new Vector2(0, 10), 0.5f, new Vector2(10, -1), float.PositiveInfinity, 1));
    }

    [Fact]
    public void The_centre_and_the_nearest_point_of_a_collider_are_found()
    {
        Assert.True(Vector3.Distance(new Vector3(5, 1, 0), PhysicsUtil.GetWorldCenter(area)) < 0.001);
        Assert.True(Vector2.Distance(new Vector2(3, 0.5f), PhysicsUtil.ClosestPoint(new Vector2(9, 0.5f), area, Vector2.Zero, 0)) < 0.001);
    }

    [Fact]
    public void The_first_object_of_the_requested_layers_is_under_the_pointer()
    {
        CameraMgr.Instance.Init();
        var camera = CameraMgr.Instance.MainCamera;
        var items = new[] { "Default", "UI" }.Select(layer =>
        {
            var item = new SceneObject(layer) { Position = camera.Object.Position }.SetLayer(layer);
            item.Add<BoxCollider>();
            return item;
        }).ToArray();
        host.Run.Input.Add(new InputEvent(InputKind.PointerMove, new Vector2(360, 640)));
        host.Advance(0.1);
        Assert.True(PhysicsUtil.IsPointerOver(camera, -1, items[1]));
        Assert.False(PhysicsUtil.IsPointerOver(camera, -1, items[0]));
        Assert.True(PhysicsUtil.IsPointerOver(camera, LayerUtil.MaskOf("Default"), items[0]));
    }
}
