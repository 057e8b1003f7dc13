using System.Numerics;
using Quillmoor.Engine;
using SkiaSharp;
using Xunit;

namespace Quillmoor.Tests;

public sealed class UIDrawingTests
{
    private const string Layout = """
        <component>
          <graph fill="#1a1147" size="720 1280"/>
          <graph name="card" fill="#ffffff" radius="30" line="#ff0000 4" size="400 200" at="50 50.5"/>
          <text name="title" at="70 80">Still</text>
          <component name="box" use="P/box" at="80 400" rotation="10"/>
          <text name="score" at="400 300">1</text>
          <button use="P/box" at="80 700" alpha="0.5"/>
        </component>
        """;

    private const string Box = "<button size=\"300 90\"><graph fill=\"#35b51f\" radius=\"round\" size=\"300 90\"/><text name=\"title\" at=\"90 20\">Go on</text></button>";

    [Fact]
    public void Cached_images_look_like_a_new_drawing_after_every_change()
    {
        using var ui = new UIFixture(("main", Layout), ("box", Box));
        var main = ui.Show<UIComponent>();
        using var first = ui.Host.Picture();
        for (var i = 0; i < 12; i++)
        {
            using var later = ui.Host.Picture();
            Assert.InRange(Difference(first, later), 0, 1);
        }

        Action<UIComponent>[] changes =
        [
            static root => root.GetChildAt<UIText>(4).SetText("25"),
            static root => root.GetChildAt<UIButton>(3).Title = "Stop",
            static root => root.GetChildAt(1).Visible = false,
            static root => root.GetChildAt(5).X += 33,
            static root => root.SetChildIndex(root.GetChildAt(1), 2),
            static root => root.Y = 40,
        ];
        for (var done = 1; done <= changes.Length; done++)
        {
            changes[done - 1](main);
            for (var i = 0; i < 9; i++)
                ui.Host.Picture().Dispose();
            using var kept = ui.Host.Picture();

            using var other = new UIFixture(("main", Layout), ("box", Box));
            var same = other.Show<UIComponent>();
            foreach (var change in changes.Take(done))
                change(same);
            using var fresh = other.Host.Picture();
            Assert.InRange(Difference(kept, fresh), 0, 4);
            ui.Host.Run.Enter();
        }
    }

    [Fact]
    public void Cached_images_are_sharp_again_after_the_window_has_grown()
    {
        using var ui = new UIFixture(("main", Layout), ("box", Box));
        ui.Show<UIComponent>().GetChildAt(3).Scale = new Vector2(0.7f);
        using var first = ui.Host.Picture();
        ui.Host.ScreenSize = new SKSizeI(180, 320);
        for (var i = 0; i < 12; i++)
            ui.Host.Picture().Dispose();

        ui.Host.ScreenSize = new SKSizeI(720, 1280);
        var frames = 0;
        do
            ui.Host.Picture().Dispose();
        while (ui.Host.Run.NeedsDraw && ++frames < 20);
        using var last = ui.Host.Picture();
        Assert.InRange(Difference(first, last), 0, 4);
        Assert.InRange(frames, 1, 19);
    }

    [Fact]
    public void Only_visible_changes_request_a_new_frame()
    {
        using var ui = new UIFixture(("main", Layout), ("box", Box));
        var main = ui.Show<UIComponent>();
        var title = main.GetChildAt<UIText>(2);
        Assert.True(Changes(() => title.SetText("Now")));
        Assert.False(Changes(() => title.SetText("Now")));
        Assert.False(Changes(static () => { }));
        Assert.True(Changes(() => title.Visible = false));
        Assert.False(Changes(() => title.SetText("Hidden")));
        Assert.False(Changes(() => new UIText { Text = "Nowhere" }.X = 5));
        Assert.True(Changes(() => main.GetChildAt(3).Rotation = 5));

        bool Changes(Action change)
        {
            ui.Host.Advance(0.1);
            ui.Host.Picture().Dispose();
            change();
            ui.Host.Advance(0.1);
            return ui.Host.Run.NeedsDraw;
        }
    }

    [Fact]
    public void The_backdrop_continues_without_a_seam_on_both_sides_of_a_wide_window()
    {
        using var ui = new UIFixture();
        ui.Host.ScreenSize = new SKSizeI(500, 160);
        using var sky = new SKBitmap(90, 160);
        sky.Erase(SKColors.Blue);
        sky.Erase(SKColors.Red, new SKRectI(0, 0, 45, 160));
        ui.Host.Run.Sides.Backdrop = ui.Host.Run.Sides.Horizon = new ImageTexture(SKImage.FromBitmap(sky));
        using var picture = SKBitmap.FromImage(ui.Host.Picture());
        var left = ui.Host.Run.Screen.Left;
        Assert.Equal([SKColors.Red, SKColors.Blue, SKColors.Blue], new[] { left - 5, left - 85, left - 95 }.Select(x => picture.GetPixel(x, 80)));
        Assert.Equal([SKColors.Blue, SKColors.Red], new[] { left + 95, left + 175 }.Select(x => picture.GetPixel(x, 80)));
        Assert.DoesNotContain(SKColors.Black, new[] { 0, 499 }.Select(x => picture.GetPixel(x, 159)));
    }

    [Fact]
    public void A_ground_can_draw_another_one_across_its_edge_at_any_size()
    {
        const string Theme = """
            <theme>
              <ground name="ribbon"><box fill="#0000ff"/><box inset="0 0 100%-10 0" fill="#ff0000"/></ground>
              <ground name="panel"><box fill="#ffffff"/></ground>
              <ground name="popup" from="panel"><box ground="ribbon" inset="20 -30 20 100%-30"/></ground>
            </theme>
            """;
        using var ui = new UIFixture(("../theme", Theme), ("main", "<component><graph style=\"popup\" size=\"200 300\" at=\"100 100\"/></component>"));
        var frame = ui.Show<UIComponent>().GetChildAt(0);
        foreach (var size in new[] { 200, 400 })
        {
            frame.Size = new(size);
            using var picture = SKBitmap.FromImage(ui.Host.Picture());
            SKColor[] seen = [.. new[] { (125, 75), (135, 75), (75 + size, 125), (85 + size, 125), (150, 95 + size) }.Select(at => picture.GetPixel(at.Item1, at.Item2))];
            Assert.Equal([SKColors.Red, SKColors.Blue, SKColors.Blue, SKColors.White, SKColors.White], seen);
        }
    }

    private sealed class Broken : UIObject
    {
        protected override void Draw(SKCanvas canvas)
        {
            canvas.Save();
            canvas.Translate(300, 300);
            throw new InvalidOperationException("broken on purpose");
        }
    }

    [Fact]
    public void An_object_that_fails_to_draw_does_not_affect_others()
    {
        using var ui = new UIFixture();
        ui.Stage.AddChild(new Broken());
        ui.Stage.AddChild(new UIGraph { Fill = SKColors.Red, Size = new(10, 10) });
        for (var i = 0; i < 5; i++)
            ui.Host.Picture().Dispose();
        using var picture = SKBitmap.FromImage(ui.Host.Picture());
        Assert.Equal(SKColors.Red, picture.GetPixel(5, 5));
        Assert.Single(ui.Faults);
    }

    private static int Difference(SKImage a, SKImage b)
    {
        using var one = SKBitmap.FromImage(a);
        using var two = SKBitmap.FromImage(b);
        var left = one.GetPixelSpan();
        var right = two.GetPixelSpan();
        var most = 0;
        for (var i = 0; i < left.Length; i++)
            most = Math.Max(most, Math.Abs(left[i] - right[i]));
        return most;
    }
}
