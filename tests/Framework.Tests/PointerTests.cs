using System.Numerics;

namespace Quillmoor.Tests;

public sealed class PointerTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();
    private readonly List<string> seen = [];
    private readonly ClickListener listener;

    public PointerTests()
    {
        CameraMgr.Instance.Init();
        var item = new SceneObject("block") { Position = CameraMgr.Instance.MainCamera.Object.Position };
        listener = PointerListener.GetForm2D<ClickListener>(item, addCollider: true);
        listener.OnClickDown += _ => seen.Add("down");
        listener.OnClick += _ => seen.Add("click");
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_long_press_is_not_a_click()
    {
        listener.OnLongPress = _ => seen.Add("long");
        listener.OnLongPressUp = _ => seen.Add("up");
        host.Click(360, 640);
        Pointer(InputKind.PointerDown);
        host.Advance(1.2);
        Pointer(InputKind.PointerUp);
        Assert.Equal(["down", "click", "down", "long", "up"], seen);
    }

    [Fact]
    public void A_press_ends_when_the_pointer_leaves_all_colliders_of_the_object()
    {
        var part = new SceneObject("part", listener.Object) { LocalPosition = new Vector3(1, 0, 0) };
        part.Add<BoxCollider>();
        Pointer(InputKind.PointerDown);
        Pointer(InputKind.PointerMove, 460);
        Assert.True(listener.IsPressed);
        Pointer(InputKind.PointerMove, 560);
        Assert.False(listener.IsPressed);
    }

    [Theory]
    [InlineData("covered")]
    [InlineData("moved away")]
    [InlineData("switched off")]
    public void A_press_ends_when_the_object_is_covered_moved_or_deactivated(string how)
    {
        listener.OnLongPress = _ => seen.Add("long");
        listener.OnPointerExit += _ => seen.Add("exit");
        Pointer(InputKind.PointerDown);
        if (how == "covered")
            host.Run.UI.AddChild(new UIGraph { Size = host.Run.UI.Size, Touchable = true });
        else if (how == "moved away")
            listener.Object.Position += Vector3.UnitX * 3;
        else
            listener.Object.Active = false;
        host.Advance(0.5);
        listener.Object.Active = true;
        host.Advance(1.2);
        Assert.DoesNotContain("long", seen);
        Assert.Equal(how != "switched off", seen.Contains("exit"));
    }

    [Fact]
    public void An_object_that_moves_under_the_pointer_gets_an_enter_event()
    {
        listener.OnPointerEnter += _ => seen.Add("enter");
        listener.Object.Position += Vector3.UnitX * 3;
        Pointer(InputKind.PointerMove);
        listener.Object.Position -= Vector3.UnitX * 3;
        host.Run.Input.Enabled = false;
        host.Advance(0.1);
        Assert.Empty(seen);
        host.Run.Input.Enabled = true;
        host.Advance(0.1);
        Assert.Equal(["enter"], seen);
    }

    [Fact]
    public void The_board_accepts_input_only_if_nothing_blocks_it()
    {
        var cameras = CameraMgr.Instance;
        cameras.GetOtherCamera(cameras.MainCameraRoot.Position, default, size: 6.4f);
        cameras.SetRaycastEnabled(false, "screens");
        cameras.SetRaycastEnabled(false, "removal");
        cameras.SetRaycastEnabled(true, "removal");
        host.Click(360, 640);
        Assert.Empty(seen);
        cameras.SetRaycastEnabled(true, "screens");
        host.Click(360, 640);
        Assert.Equal(["down", "click"], seen);
    }

    [Fact]
    public void World_positions_are_converted_to_the_UI_at_any_window_size()
    {
        var cameras = CameraMgr.Instance;
        foreach (var size in new[] { (720, 1280), (1080, 2340), (1000, 1000) })
        {
            host.ScreenSize = new SkiaSharp.SKSizeI(size.Item1, size.Item2);
            host.Advance(0.1);
            var corner = cameras.UIRootToWorld(default);
            var centre = cameras.MainCamera.Object.Position;
            Assert.Equal(3.6, centre.X - corner.X, 0.01);
            Assert.Equal(host.Run.UI.Height / 200, corner.Y - centre.Y, 0.01);
            Assert.Equal(360, cameras.WorldToUIRoot(centre).X, 0.1);
        }
    }

    private void Pointer(InputKind kind, float x = 360)
    {
        host.Run.Input.Add(new InputEvent(kind, new Vector2(x, 640)));
        host.Advance(0.05);
    }
}
