using System.Numerics;
using SkiaSharp;

namespace Quillmoor.Tests;

public sealed class WorldTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData(1080, 1920, 6.4)]
    [InlineData(1080, 2340, 7.8)]
    [InlineData(1920, 1080, 6.4)]
    public void The_board_keeps_its_width_at_any_window_size(int width, int height, float size)
    {
        CameraMgr.Instance.Init();
        host.ScreenSize = new SKSizeI(width, height);
        host.Advance(0.1);
        Assert.Equal(size, CameraMgr.Instance.MainOrthoSize, 0.01);
        foreach (var point in new Vector2[] { new(0, 0), new(360, 640) })
            Assert.True(Vector2.Distance(point, CameraMgr.Instance.WorldToUIRoot(CameraMgr.Instance.UIRootToWorld(point))) < 0.1);
    }

    [Fact]
    public void A_sprite_fills_the_view_at_any_window_size()
    {
        var sprite = new SceneObject("sky").Add<SpriteRenderer>();
        sprite.Size = new Vector2(2, 3);
        sprite.Object.Add<SpriteFullAdaptiveMB>();
        host.Advance(0.1);
        Assert.Empty(host.Errors());
        CameraMgr.Instance.Init();
        foreach (var height in new[] { 1280, 1560 })
        {
            host.ScreenSize = new SKSizeI(720, height);
            host.Advance(0.1);
            Assert.Equal((7.2, height / 100.0), (Math.Round(sprite.Object.Scale.X * 2, 2), Math.Round(sprite.Object.Scale.Y * 3, 2)));
        }
    }

    [Fact]
    public void A_screenshot_shows_the_whole_window_and_keeps_its_redraw_request()
    {
        host.ScreenSize = new SKSizeI(400, 300);
        ScreenshotMgr.Instance.CaptureScreenshot();
        host.Advance(0.1);
        Assert.True(host.Run.NeedsDraw);
        using var file = SKBitmap.Decode(Path.Combine(host.Run.Options.HomeFolder, ScreenshotMgr.Instance.FileName));
        Assert.Equal((400, 300, SKColors.Black), (file.Width, file.Height, file.GetPixel(0, 150)));
    }

    [Fact]
    public void Bounds_include_all_visible_descendants()
    {
        var root = new SceneObject("root") { LocalPosition = new Vector3(10, 0, 0), LocalScale = new Vector3(2, 2, 1) };
        Assert.True(ObjectUtil.GetBounds(root).IsEmpty);
        foreach (var (x, turn, active) in new[] { (-1f, 0f, true), (3f, 90f, true), (50f, 0f, false) })
        {
            var item = new SceneObject("part", root) { LocalPosition = new Vector3(x, 0, 0), Rotation = turn, Active = active };
            item.Add<SpriteRenderer>().Size = new Vector2(1, 3);
        }
        var bounds = ObjectUtil.GetBounds(root);
        float[] edges = [bounds.Left, bounds.Top, bounds.Right, bounds.Bottom];
        Assert.Equal([7, -3, 19, 3], edges.Select(static edge => MathF.Round(edge, 3)));
    }
}
