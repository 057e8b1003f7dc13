using System.Numerics;
using SkiaSharp;

namespace Quillmoor.Tests;

/// <summary>Positions in the world, in the UI and in cameras.</summary>
public sealed class PlaceTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();

    public PlaceTests() => CameraMgr.Instance.Init();

    public void Dispose() => host.Dispose();

    [Fact]
    public void Positions_are_converted_between_world_and_UI()
    {
        var parent = new UIComponent { Position = new Vector2(100, 50), Scale = new Vector2(2, 2) };
        var item = new UIGraph { Position = new Vector2(10, 20) };
        host.Run.UI.AddChild(parent);
        parent.AddChild(item);
        Assert.Equal(new Vector2(120, 90), UIGeometryUtil.GetRootPosition(item));
        Assert.Equal(new Vector2(100, 50), UIGeometryUtil.GetRootPosition(item, Vector2.Zero));

        var thing = new SceneObject("thing");
        UIGeometryUtil.SetTransformFromUIPosition(thing, new Vector2(120, 90));
        Assert.True(Vector3.Distance(thing.Position, UIGeometryUtil.UIToWorld(item)) < 0.01);
        Assert.True(Vector2.Distance(new Vector2(120, 90), UIGeometryUtil.GetTransformUIPosition(thing)) < 0.1);
        Assert.True(Vector2.Distance(item.Position, UIGeometryUtil.WorldToUI(item, thing.Position)) < 0.1);
        Assert.Same(thing, UIGeometryUtil.WrapWorldObject(thing).NativeObject);

        var wide = new UIGraph { Size = new Vector2(100, 100), Position = new Vector2(host.Run.UI.Width - 40, -30) };
        host.Run.UI.AddChild(wide);
        UIGeometryUtil.ClampInside(wide, host.Run.UI, margin: 5);
        Assert.Equal(new Vector2(host.Run.UI.Width - 105, 5), wide.Position);

        parent.Scale = Vector2.Zero;
        UIGeometryUtil.SetRootPosition(item, new Vector2(10, 20));
        parent.Scale = Vector2.One;
        Assert.Equal(parent.Position, item.LocalToRoot(Vector2.Zero));
    }

    [Fact]
    public void Cameras_convert_positions_and_know_what_is_visible()
    {
        var cameras = CameraMgr.Instance;
        var other = cameras.GetOtherCamera(new Vector3(-500, 0, 0), default, size: 3.2f);
        var main = cameras.MainCamera.Object.Position;
        Assert.Same(other, cameras.GetOtherCamera(default, default, 1));
        var there = CameraMgr.CameraToCamera(cameras.MainCamera, other, main + new Vector3(2, 0, 0));
        Assert.True(Vector3.Distance(new Vector3(-499, 0, 0), there) < 0.01);
        Assert.True(Vector2.Distance(new Vector2(1.8f, 3.2f), CameraMgr.GetHalfExtents(other)) < 0.01);
        Assert.True(Vector2.Distance(new Vector2(0.5f, 1), cameras.WorldToUIViewport(new Vector3(10000, 10006.4f, 0))) < 0.01);

        var sprite = new SceneObject("sprite").Add<SpriteRenderer>();
        sprite.Size = new Vector2(1, 1);
        foreach (var (x, isSeen, isInView) in new[] { (3.5f, true, true), (4, true, false), (4.2f, false, false) })
        {
            sprite.Object.Position = main + new Vector3(x, 0, 0);
            Assert.Equal(isSeen, CameraMgr.IsVisible(cameras.MainCamera, sprite));
            Assert.Equal(isInView, CameraMgr.IsInView(cameras.MainCamera, sprite.Object.Position));
        }
    }

    [Fact]
    public void The_main_camera_returns_smoothly_to_its_default_size()
    {
        host.ScreenSize = new SKSizeI(720, 1600);
        host.Advance(0.1);
        Assert.Equal(1.6, CameraMgr.Instance.GetOrthoSizeAboveDesign(), 0.01);
        Assert.Equal(0.44, CameraMgr.GetAspectDelta(), 0.01);
        CameraMgr.Instance.MainOrthoSize = 4;
        CameraMgr.Instance.TweenOrthoToDefault();
        host.Advance(0.4);
        Assert.InRange(CameraMgr.Instance.MainOrthoSize, 4.1, 7.9);
        host.Advance(0.5);
        Assert.Equal(8, CameraMgr.Instance.MainOrthoSize, 0.001);
    }
}
