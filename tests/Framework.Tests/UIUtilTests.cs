using System.Numerics;

namespace Quillmoor.Tests;

public sealed class UIUtilTests : IDisposable
{
    private const string Button = """<button item="{0}" size="20 20" mode="{1}" press="dark"/>""";

    private const string Main = """
        <component size="400 400">
          <list name="rows" item="P/row" size="100 100"/>
          <button name="obtn_own" use="P/plain"/>
          <button name="check" use="P/check"/>
          <button name="plain" use="P/plain"/>
          <graph name="target" size="50 50" at="300 300"/>
          <text name="text">{num} of {count}</text>
        </component>
        """;

    private readonly UIFixture ui = new(
        ("main", Main), ("row", """<component item="row" size="100 30"><button name="buy" use="P/plain"/></component>"""),
        ("plain", string.Format(null, Button, "plain", "common")), ("check", string.Format(null, Button, "check", "check")));

    [Fact]
    public void A_popup_shrinks_when_a_row_is_hidden()
    {
        using var popup = new UIFixture(("main", """
            <component size="400 400">
              <graph name="ground" size="300 300" pin="center"/>
              <graph size="200 60" pin="center" at="0 -80"/>
              <graph size="200 60" pin="center"/>
              <graph name="row" size="40 40" pin="center" at="50 2"/>
              <graph size="200 60" pin="center" at="0 80"/>
            </component>
            """));
        var main = popup.Show<UIComponent>();
        var (ground, row) = (main.GetChild("ground")!, main.GetChild("row")!);
        string Look() => string.Join(' ', main.Children.Where(static part => part.Visible).Select(static part => $"{part.Y}+{part.Height}"));
        var whole = Look();

        UIUtil.ShowRow(ground, row, 80, isShown: false);
        UIUtil.ShowRow(ground, row, 80, isShown: false);
        Assert.Equal("90+220 130+60 210+60", Look());
        UIUtil.ShowRow(ground, row, 80, isShown: true);
        Assert.Equal(whole, Look());
    }

    [Fact]
    public void Buttons_get_the_press_effect_even_in_rows_created_later()
    {
        var main = ui.Show<UIComponent>();
        UIUtil.PrepareButtons(main);
        var rows = (UIList)main.GetChildAt(0);
        rows.ItemCount = 2;
        DownEffect EffectOf(string name) => ((UIButton)main.GetChild(name)!).DownEffect;
        Assert.Equal((DownEffect.Dark, DownEffect.Dark, DownEffect.Scale), (EffectOf("obtn_own"), EffectOf("check"), EffectOf("plain")));
        var buy = (UIButton)((UIComponent)rows.GetRow(1)!).GetChildAt(0);
        Assert.Equal((DownEffect.Scale, 0.9f), (buy.DownEffect, buy.DownEffectValue));

        var clicks = 0;
        var made = (UIButton)UIUtil.LoadAddUIObject("P", "plain", main, new Vector2(150, 200), () => clicks++)!;
        Assert.Equal((DownEffect.Scale, 0.9f), (made.DownEffect, made.DownEffectValue));
        ui.Host.Click(160, 210);
        main.Size += new Vector2(20);
        Assert.Equal((1, new Vector2(160, 210)), (clicks, made.Position));
        Assert.Null(UIUtil.LoadAddUIObject("P", "none", main, Vector2.Zero, () => clicks++));
        Assert.Null(UIUtil.AddPackage("P"));
    }

    [Fact]
    public void A_pressed_component_gets_its_size_back()
    {
        var rows = (UIList)ui.Show<UIComponent>().GetChildAt(0);
        rows.ItemCount = 9;
        var target = (UIComponent)rows.GetRow(0)!;
        target.Scale = new Vector2(1, 2);
        UIUtil.SetComponentClickAnim(target, 0.9f);
        ui.Pointer(InputKind.PointerUp, 90, 10);
        Assert.Equal(new Vector2(1, 2), target.Scale);
        ui.Pointer(InputKind.PointerDown, 90, 10);
        Assert.Equal(new Vector2(0.9f, 1.8f), target.Scale);
        ui.Pointer(InputKind.PointerUp, 300, 10);
        Assert.Equal((1, 2), (target.ScaleX, MathF.Round(target.ScaleY, 4)));

        ui.Pointer(InputKind.PointerDown, 90, 10);
        ui.Pointer(InputKind.PointerMove, 90, -60);
        Assert.Equal((1, 2), (target.ScaleX, MathF.Round(target.ScaleY, 4)));
    }

    [Fact]
    public void A_drop_calls_the_dragged_object_and_the_last_touch_is_known()
    {
        var main = ui.Show<UIComponent>();
        var (target, dragged) = ((UIGraph)main.GetChild("target")!, main.GetChild("plain")!);
        var seen = new List<object>();
        UIUtil.SetDrop(main);
        dragged.IsDraggable = true;
        dragged.DragData = new DropCallback(seen.Add);
        ui.Pointer(InputKind.PointerDown, 5, 5);
        Assert.True(UIUtil.IsTouchOnUI() && UIUtil.IsTouchTarget("plain"));
        Assert.False(UIUtil.IsTouchFreeExcept("target", "text"));
        ui.Pointer(InputKind.PointerMove, 200, 200);
        ui.Pointer(InputKind.PointerUp, 200, 200);
        Assert.Equal([main], seen);

        var shown = new SceneObject("shown") { LocalScale = new Vector3(2, 3, 1) };
        UIUtil.WrapEngineObject(target, shown);
        ui.Pointer(InputKind.PointerDown, 310, 310);
        Assert.Equal(new Vector3(2), shown.LocalScale);
        Assert.True(UIUtil.IsTouchOnWrapped(shown) && !UIUtil.IsTouchOnWrapped(new SceneObject("other")));
    }

    [Fact]
    public void Objects_pop_in_and_rotate_by_whole_turns()
    {
        var main = ui.Show<UIComponent>();
        var target = main.GetChild("target")!;
        target.Rotation = 725;
        UIUtil.PopIn(target);
        UIUtil.TweenRotateTurns(target, 90, 2, 1);
        Assert.Equal((5, new Vector2(0.9f)), (target.Rotation, target.Scale));
        ui.Host.Advance(1.1);
        Assert.Equal((810, Vector2.One), (target.Rotation, target.Scale));
    }

    public void Dispose() => ui.Dispose();
}
