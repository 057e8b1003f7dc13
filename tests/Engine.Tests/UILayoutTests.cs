using System.Numerics;
using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class UILayoutTests
{
    private sealed class Inner : UIComponent
    {
        public bool IsComplete { get; private set; }

        protected override void OnConstruct() => IsComplete = GetChildAt<UIText>(0).Text == "in" && Controllers.Count == 1;
    }

    private sealed class Outer : UIComponent
    {
        public bool InnerWasComplete { get; private set; }

        protected override void OnConstruct() => InnerWasComplete = GetChildAt<Inner>(1).IsComplete;
    }

    [Fact]
    public void A_nested_component_is_complete_before_its_parent()
    {
        using var ui = new UIFixture(
            ("inner", "<component item=\"a1\" size=\"10 10\"><controller name=\"c\" pages=\"0|1\"/><text>in</text></component>"),
            ("outer", "<component item=\"b1\"><graph/><component use=\"P/inner\"/><button use=\"P/plain\"/></component>"),
            ("plain", "<button size=\"50 50\"/>"));
        ui.Stage.Packages.Register("ui://ppa1", () => new Outer());
        ui.Stage.Packages.Register("ui://ppa1", () => new Inner());
        ui.Stage.Packages.Register("ui://ppb1", () => new Outer());

        var outer = ui.Show<Outer>("outer");
        Assert.True(outer.InnerWasComplete);
        Assert.Equal(typeof(UIButton), outer.GetChildAt(2).GetType());
        Assert.Equal("ui://ppb1", ui.Stage.Packages.AddressOf("P", "outer"));
        Assert.Empty(ui.Faults);
    }

    [Theory]
    [InlineData("<component>\n  <text alpha=\"much\"/></component>", "bad.xml(2): 'much' is not a number")]
    [InlineData("<component>\n\n<text colour=\"red\"/></component>", "bad.xml(3): a text has no 'colour'")]
    [InlineData("<component><controller name=\"c\" pages=\"a|b\"/><graph when=\"c:7\"/></component>", "there is no page '7'")]
    [InlineData("<component><group of=\"lost\"/></component>", "bad.xml(1): there is no child 'lost'")]
    [InlineData("<component><transition name=\"t\"><tween alpha=\"0 1\" for=\"1e30\"/></transition></component>", "'1e30' is not a number")]
    [InlineData("<component>", "bad.xml")]
    public void A_faulty_layout_is_logged_and_skipped(string xml, string message)
    {
        using var ui = new UIFixture(("bad", xml), ("good", "<component><component use=\"P/bad\" at=\"5 6\"/><graph/></component>"));
        Assert.Null(ui.Stage.Packages.Create("P", "bad"));
        Assert.Contains(ui.Faults, fault => fault.Contains(message));
        Assert.Equal(2, ui.Show<UIComponent>("good").Children.Count);
    }

    [Fact]
    public void A_faulty_entry_of_the_theme_is_logged_and_the_others_are_loaded()
    {
        const string Theme = "<theme>\n<text name=\"big\" size=\"many\"/>\n<text name=\"small\" size=\"9\"/>\n</theme>";
        using var ui = new UIFixture(("../theme", Theme), ("main", "<component><text style=\"big\">a</text><text style=\"small\">a</text></component>"));
        var main = ui.Show<UIComponent>();
        Assert.Equal((TextStyle.Plain.Size, 9), (main.GetChildAt<UIText>(0).FontSize, main.GetChildAt<UIText>(1).FontSize));
        Assert.Contains(ui.Faults, static fault => fault.Contains("theme.xml(2): 'many' is not a number"));
        Assert.Contains(ui.Faults, static fault => fault.Contains("main.xml(1): the theme has no text style 'big'"));
    }

    [Theory]
    [InlineData("at=\"30 40\"", 30, 40, 100, 50)]
    [InlineData("pin=\"center\"", 210, 375, 100, 50)]
    [InlineData("pin=\"right bottom\" at=\"-10 -20\"", 410, 730, 100, 50)]
    [InlineData("pin=\"center top\" at=\"5 8\" anchor=\"yes\"", 265, 33, 100, 50)]
    [InlineData("at=\"30 40\" stretch=\"both\"", 30, 40, 220, 450)]
    public void A_child_follows_the_size_of_its_parent(string placing, float x, float y, float width, float height)
    {
        using var ui = new UIFixture(("main", $"<component size=\"400 400\"><graph size=\"100 50\" {placing}/></component>"));
        var main = ui.Show<UIComponent>();
        main.Size = new Vector2(520, 800);
        var child = main.GetChildAt(0);
        Assert.Equal((new Vector2(x, y), new Vector2(width, height)), (child.Position, child.Size));
    }

    [Fact]
    public void Pages_show_children_and_change_their_values()
    {
        using var ui = new UIFixture(("main", """
            <component>
              <controller name="state" pages="off|on|gone"/>
              <graph name="lamp" size="5 5" when="state:on,2"/>
              <text name="sign" alpha="0.5">Off<on page="state:on" text="On" alpha="1"/></text>
              <text name="score">0<on page="state:on" text="1"/></text>
            </component>
            """));
        var main = ui.Show<UIComponent>();
        var (state, lamp, sign, score) = (main.GetController("state")!, main.GetChild("lamp")!, (UIText)main.GetChild("sign")!, (UIText)main.GetChild("score")!);
        score.SetText("18,450");
        ui.Pointer(InputKind.PointerDown, 2, 2);
        Assert.Same(main, ui.Stage.TouchTarget);

        state.SelectedPage = "on";
        ui.Pointer(InputKind.PointerDown, 2, 2);
        Assert.Same(lamp, ui.Stage.TouchTarget);
        Assert.Equal(("On", 1f, "18,450"), (sign.Text, sign.Alpha, score.Text));

        state.SelectedIndex = 2;
        lamp.Visible = false;
        state.SelectedIndex = 1;
        state.SelectedIndex = 0;
        Assert.Equal(("Off", 0.5f, false), (sign.Text, sign.Alpha, lamp.Visible));
    }

    [Fact]
    public void A_group_with_a_gap_keeps_icon_and_text_together_in_the_middle()
    {
        using var ui = new UIFixture(("main", """
            <component size="400 80">
              <controller name="icon" pages="yes|no"/>
              <graph name="coin" fill="white" size="40 40" when="icon:yes"/>
              <text name="price" size="200 40" align="center">5</text>
              <group name="row" of="coin price" gap="16"/>
            </component>
            """));
        var main = ui.Show<UIComponent>();
        var (coin, price) = (main.GetChild("coin")!, (UIText)main.GetChild("price")!);
        foreach (var text in new[] { "5", "12,500" })
        {
            price.SetText(text);
            var width = 40 + 16 + price.TextSize.X;
            Assert.Equal((400 - width) / 2, coin.X, 0.01f);
            Assert.Equal((400 + width) / 2, price.X + (price.Width + price.TextSize.X) / 2, 0.01f);
        }
        var before = coin.X;
        main.GetChild("row")!.X += 10;
        Assert.Equal(before + 10, coin.X, 0.01f);
        coin.Visible = false;
        Assert.Equal(100, price.X);
        coin.Visible = true;
        main.Width = 500;
        main.Controllers[0].SelectedPage = "no";
        Assert.Equal(150, price.X);
    }

    [Fact]
    public void A_language_switch_changes_only_texts_that_the_layout_has_set()
    {
        const string German = """
            <resources>
              <string name="ppmain-title">Noch {left}</string>
              <string name="ppmain-go">Los</string>
              <string name="ppmain-name">Niemand</string>
            </resources>
            """;
        using var ui = new UIFixture(("main", """
            <component>
              <text name="title">{left} left</text>
              <button name="go" use="P/button">Go</button>
              <text name="name">Nobody</text>
            </component>
            """), ("button", "<button size=\"90 40\"><text name=\"title\">Press</text></button>"));
        ui.Stage.Packages.SetStrings(German);
        var main = ui.Show<UIComponent>();
        var (title, go, name) = (main.GetChildAt<UIText>(0), main.GetChildAt<UIButton>(1), main.GetChildAt<UIText>(2));
        Assert.Equal(("Noch {left}", "Los", "Niemand"), (title.Text, go.Title, name.Text));

        title.SetVar("left", "3");
        name.SetText("Robot Ann");
        var hidden = ui.Show<UIComponent>();
        hidden.RemoveFromParent();
        ui.Stage.Packages.SetStrings("<resources/>");
        Assert.Equal(("{left} left", "Go", "Robot Ann"), (title.Text, go.Title, name.Text));
        Assert.False(name.IsDesignText);
        ui.Stage.AddChild(hidden);
        Assert.Equal("Nobody", hidden.GetChildAt<UIText>(2).Text);
        Assert.Equal(new UIText { Text = "3 left" }.Width, title.Width);
    }
}
