using System.Numerics;
using Quillmoor.Engine;
using SkiaSharp;
using Xunit;

namespace Quillmoor.Tests;

public sealed class UITouchTests
{
    private const string Row = "<button size=\"300 50\"><graph size=\"300 50\"/></button>";

    [Fact]
    public void A_press_scales_the_button_and_only_a_release_over_it_clicks()
    {
        using var ui = new UIFixture(("main", "<component><button use=\"P/row\"/></component>"), ("row", Row));
        var button = ui.Show<UIComponent>().GetChildAt<UIButton>(0);
        var clicks = 0;
        button.OnClick(Count);
        button.OnClick(Count);
        button.SetDownScaleEffect(0.5f);
        var state = button.GetController("button")!;

        ui.Pointer(InputKind.PointerDown, 150, 25);
        Assert.Equal(("down", 0.5f), (state.SelectedPage, button.ToParent.M11));
        ui.Pointer(InputKind.PointerUp, 150, 25);
        Assert.Equal(("up", 1f, 1), (state.SelectedPage, button.ToParent.M11, clicks));

        ui.Pointer(InputKind.PointerDown, 150, 25);
        ui.Pointer(InputKind.PointerUp, 600, 600);
        Assert.Equal(("up", 1f, 1), (state.SelectedPage, button.ToParent.M11, clicks));

        button.Enabled = false;
        ui.Host.Click(150, 25);
        Assert.Equal(("disabled", 1), (state.SelectedPage, clicks));

        void Count() => clicks++;
    }

    [Fact]
    public void Check_buttons_toggle_and_their_style_stays_in_range()
    {
        using var ui = new UIFixture(("main", """
            <button size="90 40" mode="check">
              <controller name="cont_icon" pages="shown|hidden"/>
              <controller name="cont_style" pages="a|b"/>
            </button>
            """), ("plain", "<button size=\"9 9\"/>"));
        var button = ui.Show<UIButton>();
        var changes = 0;
        button.Changed += () => changes++;
        ui.Host.Click(20, 20);
        Assert.Equal((true, 1, "down"), (button.Selected, changes, button.GetController("button")!.SelectedPage));
        (button.StyleIndex, button.IconShown) = (5, false);
        Assert.Equal((1, 1), (button.StyleIndex, button.GetController("cont_icon")!.SelectedIndex));
        button.StyleIndex = -3;
        Assert.Equal(0, button.StyleIndex);

        var plain = ui.Show<UIButton>("plain");
        (plain.IconShown, plain.StyleIndex) = (true, 1);
        Assert.Equal((false, 0), (plain.IconShown, plain.StyleIndex));
    }

    [Fact]
    public void Only_an_opaque_component_blocks_touches()
    {
        using var ui = new UIFixture(("main", "<component><button use=\"P/row\"/><component name=\"cover\" use=\"P/cover\"/></component>"),
            ("row", Row), ("cover", "<component opaque=\"no\" size=\"720 1280\"><text>over it</text></component>"));
        var main = ui.Show<UIComponent>();
        ui.Pointer(InputKind.PointerDown, 20, 10);
        Assert.Same(main.GetChildAt(0), ui.Stage.TouchTarget);
        main.GetChildAt<UIComponent>(1).Opaque = true;
        ui.Pointer(InputKind.PointerDown, 20, 10);
        Assert.Same(main.GetChildAt(1), ui.Stage.TouchTarget);
    }

    [Fact]
    public void The_second_click_of_a_double_click_does_not_reach_an_object_that_has_just_appeared()
    {
        using var ui = new UIFixture(("main", "<component><button use=\"P/row\"/><button use=\"P/row\"/></component>"), ("row", Row));
        var main = ui.Show<UIComponent>();
        var (below, above) = (main.GetChildAt(0), main.GetChildAt(1));
        var clicks = 0;
        below.OnClick(() => clicks++);
        above.OnClick(above.Dispose);
        ui.Host.Click(150, 25);
        ui.Host.Click(150, 25, clicks: 2);
        Assert.Equal(0, clicks);
        ui.Host.Click(150, 25);
        ui.Host.Click(150, 25, clicks: 2);
        Assert.Equal(2, clicks);

        main.Visible = false;
        ui.Host.Click(150, 25);
        main.Visible = true;
        ui.Host.Click(150, 25, clicks: 2);
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void A_hole_shows_the_objects_behind_it_and_passes_touches_to_them()
    {
        using var ui = new UIFixture(("main", "<component><button use=\"P/row\" at=\"0 100\"/><component use=\"P/dim\"/></component>"),
            ("row", Row.Replace("<graph", "<graph fill=\"#00ff00\"")),
            ("dim", "<component hole=\"hole\"><graph fill=\"#000000\" size=\"720 1280\"/><graph name=\"hole\" size=\"100 50\" at=\"100 100\"/></component>"));
        var main = ui.Show<UIComponent>();
        ui.Pointer(InputKind.PointerDown, 150, 125);
        Assert.Same(main.GetChildAt(0), ui.Stage.TouchTarget);
        ui.Pointer(InputKind.PointerDown, 50, 125);
        Assert.NotSame(main.GetChildAt(0), ui.Stage.TouchTarget);
        using var picture = SKBitmap.FromImage(ui.Host.Picture());
        Assert.Equal((new SKColor(0, 255, 0), SKColors.Black), (picture.GetPixel(150, 125), picture.GetPixel(50, 125)));
    }

    [Fact]
    public void A_dragged_object_passes_its_data_to_the_drop_target_and_moves_related_objects()
    {
        using var ui = new UIFixture(("main", """
            <component>
              <graph size="100 100" at="300 300"/>
              <graph size="50 50"/>
              <graph size="10 10" at="60 60"/>
            </component>
            """));
        var main = ui.Show<UIComponent>();
        var (target, item, follower) = (main.GetChildAt(0), main.GetChildAt(1), main.GetChildAt(2));
        var dropped = new List<object?>();
        target.Dropped += dropped.Add;
        (item.IsDraggable, item.DragData) = (true, 7);
        follower.AddRelation(item, UIRelation.Right);
        follower.AddRelation(item, UIRelation.Width);
        ui.Pointer(InputKind.PointerDown, 25, 25);
        ui.Pointer(InputKind.PointerMove, 30, 30);
        Assert.Equal(Vector2.Zero, item.Position);
        ui.Pointer(InputKind.PointerMove, 325, 335);
        ui.Pointer(InputKind.PointerUp, 325, 335);
        item.Width += 20;
        Assert.Equal((new Vector2(300, 310), new Vector2(380, 60), 30f), (item.Position, follower.Position, follower.Width));
        Assert.Equal([7], dropped);
    }

    [Fact]
    public void A_button_is_released_when_its_touch_is_lost_or_input_is_disabled()
    {
        using var ui = new UIFixture(("main", "<button size=\"100 100\"/>"));
        var (button, other) = (ui.Show<UIButton>(), ui.Show<UIButton>());
        other.X = 200;
        var state = button.GetController("button")!;
        ui.Pointer(InputKind.PointerDown, 50, 50);
        Assert.Equal("down", state.SelectedPage);
        ui.Pointer(InputKind.PointerDown, 250, 50);
        Assert.Equal(("up", "down"), (state.SelectedPage, other.GetController("button")!.SelectedPage));

        button.TouchCancelled += () => ui.Host.Run.Input.Enabled = false;
        ui.Pointer(InputKind.PointerDown, 50, 50);
        ui.Pointer(InputKind.PointerDown, 250, 50);
        Assert.Equal(("up", "up"), (state.SelectedPage, other.GetController("button")!.SelectedPage));

        ui.Host.Run.Input.Enabled = true;
        button.TouchBegan += _ => ui.Host.Run.Input.Enabled = false;
        ui.Pointer(InputKind.PointerDown, 50, 50);
        Assert.Equal("up", state.SelectedPage);
    }

    [Fact]
    public void A_long_list_creates_only_visible_rows_and_a_drag_cancels_the_press_on_a_row()
    {
        using var ui = new UIFixture(("main", "<component><list item=\"P/row\" size=\"300 400\" gap=\"0 10\"/></component>"), ("row", Row));
        var list = ui.Show<UIComponent>().GetChildAt<UIList>(0);
        var rendered = new List<int>();
        var clicked = new List<int>();
        list.ItemRenderer = (index, row) =>
        {
            rendered.Add(index);
            row.Data = index;
        };
        list.ItemClicked += (index, _) => clicked.Add(index);
        list.ItemCount = 1000;
        Assert.InRange(list.Children.Count, 7, 8);

        ui.Host.Click(100, 70);
        Assert.Equal([1], clicked);

        rendered.Clear();
        ui.Pointer(InputKind.PointerDown, 100, 350);
        ui.Pointer(InputKind.PointerMove, 100, 343);
        Assert.Equal(Vector2.Zero, list.ScrollPosition);
        for (var y = 330; y >= 50; y -= 20)
            ui.Pointer(InputKind.PointerMove, 100, y);
        ui.Pointer(InputKind.PointerUp, 100, 50);
        var released = list.ScrollPosition.Y;
        Assert.InRange(released, 250, 330);
        Assert.Equal([1], clicked);
        Assert.Equal("up", list.GetChildAt<UIButton>(0).GetController("button")!.SelectedPage);

        var ended = 0;
        list.ScrollEnded += () => ended++;
        ui.Host.Advance(5);
        Assert.True(list.ScrollPosition.Y > released + 50);
        Assert.Equal(1, ended);
        Assert.Equal(list.FirstInView, list.GetChildAt(0).Data);
        Assert.InRange(list.Children.Count, 7, 9);

        ui.Pointer(InputKind.PointerDown, 100, 350);
        for (var y = 330; y >= 50; y -= 20)
            ui.Pointer(InputKind.PointerMove, 100, y);
        ui.Host.Advance(0.2);
        ui.Pointer(InputKind.PointerUp, 100, 50);
        released = list.ScrollPosition.Y;
        ui.Host.Advance(1);
        Assert.Equal(released, list.ScrollPosition.Y);

        list.ScrollTo(999);
        Assert.Equal(1000 * 60 - 10 - 400, list.ScrollPosition.Y);
        list.ItemCount = 20;
        Assert.Equal((20 * 60 - 10 - 400, 350), (list.ScrollPosition.Y, list.GetRow(19)?.Y));
        ui.Host.Run.Input.Add(new InputEvent(InputKind.Wheel, new Vector2(100, 50), Wheel: 1));
        ui.Host.Advance(1);
        Assert.Equal(20 * 60 - 10 - 400 - 90, list.ScrollPosition.Y);
    }

    [Fact]
    public void A_clicked_row_scrolls_into_view_and_a_hidden_one_leaves_no_gap()
    {
        using var ui = new UIFixture(("main", "<component><list item=\"P/row\" size=\"300 120\"/></component>"), ("row", Row));
        var list = ui.Show<UIComponent>().GetChildAt<UIList>(0);
        (list.KeepsAllRows, list.ItemCount) = (true, 20);
        ui.Host.Click(100, 110);
        ui.Host.Advance(1);
        Assert.Equal(30, list.ScrollPosition.Y);
        ui.Host.Click(100, 10);
        ui.Host.Advance(1);
        Assert.Equal(0, list.ScrollPosition.Y);

        list.GetRow(1)!.Visible = false;
        Assert.Equal((50, 900), (list.GetRow(2)!.Y, list.GetRow(19)!.Y));
    }

    [Fact]
    public void Rows_added_by_code_stay_and_are_reused_for_the_same_layout()
    {
        using var ui = new UIFixture(("main", "<component><list item=\"P/row\" size=\"300 120\"/></component>"), ("row", Row), ("head", Row));
        var list = ui.Show<UIComponent>().GetChildAt<UIList>(0);
        var head = list.AddItem("P/head");
        var added = Enumerable.Range(0, 20).Select(_ => list.AddItem()).Prepend(head).ToArray();
        list.ScrollTo(20);
        Assert.Equal(added, list.Children);

        list.ItemCount = 0;
        Assert.Equal((true, head), (added.Contains(list.AddItem()), list.AddItem("P/head")));
    }

    [Fact]
    public void A_swipe_scrolls_by_one_page()
    {
        using var ui = new UIFixture(("main", "<component><list item=\"P/row\" size=\"300 400\" flow=\"pages\"/></component>"), ("row", Row));
        var list = ui.Show<UIComponent>().GetChildAt<UIList>(0);
        list.ItemCount = 3;
        ui.Pointer(InputKind.PointerDown, 290, 100);
        for (var x = 280; x >= 120; x -= 20)
            ui.Pointer(InputKind.PointerMove, x, 100);
        ui.Pointer(InputKind.PointerUp, 120, 100);
        ui.Host.Advance(1);
        Assert.Equal((300f, 1), (list.ScrollPosition.X, list.FirstInView));
    }

    [Fact]
    public void An_input_field_inserts_accepted_characters_at_the_caret()
    {
        using var ui = new UIFixture(("main", "<component><input size=\"300 60\" restrict=\"0-9a-z\" max=\"8\"/></component>"));
        var input = ui.Show<UIComponent>().GetChildAt<UITextInput>(0);
        var changes = 0;
        input.TextChanged += () => changes++;
        input.Text = "ab";
        Assert.Equal(0, changes);

        ui.Host.Click(280, 30);
        Write("c-1!");
        ui.Host.Press(Key.Left);
        ui.Host.Press(Key.Backspace);
        ui.Host.Run.Input.Add(new InputEvent(InputKind.Composing, Text: "xy"));
        ui.Host.Advance(0.1);
        Assert.Equal("ab1", input.Text);
        Write("XYZdefghijk");
        Assert.Equal(("abdefgh1", 3), (input.Text, changes));
        ui.Host.Run.Input.Add(new InputEvent(InputKind.KeyDown, Key: Key.A, Control: true));
        Write("98765432");

        ui.Host.Run.Input.Add(new InputEvent(InputKind.KeyDown, Key: Key.A, Control: true));
        ui.Host.Run.Input.Add(new InputEvent(InputKind.KeyDown, Key: Key.X, Control: true));
        ui.Host.Advance(0.1);
        Assert.Equal(("", "98765432"), (input.Text, ui.Host.Clipboard));
        ui.Host.Click(600, 900);
        Write("9");
        Assert.Equal((false, ""), (input.HasFocus, input.Text));

        foreach (var isEdited in new[] { false, true })
        {
            input.Focus();
            if (isEdited)
                Write("9");
            ui.Host.Run.Input.Add(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
            ui.Host.Advance(1 / 60.0);
            Assert.Equal((false, !isEdited), (input.HasFocus, ui.Host.Run.Input.WentDown(Key.Escape)));
        }
        input.Focus();
        input.Parent!.RemoveFromParent();
        Assert.Null(ui.Stage.Focused);

        void Write(string text)
        {
            ui.Host.Run.Input.Add(new InputEvent(InputKind.Text, Text: text));
            ui.Host.Advance(0.1);
        }
    }
}
