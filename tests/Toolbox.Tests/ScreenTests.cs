using System.Numerics;

namespace Quillmoor.Tests;

public sealed class ScreenTests : IDisposable
{
    private readonly UIFixture ui = new(
        ("main", """<component size="400 400"><graph name="plain" size="20 20"/></component>"""),
        ("row", """<component item="row" size="100 30"/>"""));

    public void Dispose() => ui.Dispose();

    [Fact]
    public void Linked_lists_scroll_horizontally_with_the_first_one()
    {
        UIList Row(float width) => new() { Size = new Vector2(width, 30), Flow = ListFlow.Right, DefaultItem = "P/row" };
        UIList[] lists = [Row(100), Row(100), Row(500)];
        var filled = new int[3];
        Action<int, UIObject> Fill(int list) => (_, _) => filled[list]++;
        using var linker = new ListScrollLinker();
        Assert.ThrowsAny<ArgumentException>(() => linker.Init([], [], 1));
        linker.Init(lists, [Fill(0), Fill(1), Fill(2)], 4);
        Assert.All(filled, static count => Assert.True(count >= 4));

        lists[0].ScrollPosition = new Vector2(120, 0);
        Assert.Equal([120, 120, 120], lists.Select(static list => list.ScrollPosition.X));
        lists[0].PlaceContent(new Vector2(-84, 0));
        Assert.Equal([-84, -84, -84], lists.Select(static list => list.ScrollPosition.X));
        lists[0].ScrollPosition = new Vector2(120, 0);
        lists[1].ScrollPosition = Vector2.Zero;
        Assert.Equal([120, 0, 120], lists.Select(static list => list.ScrollPosition.X));
        linker.Dispose();
        lists[0].ScrollPosition = new Vector2(50, 0);
        Assert.Equal(120, lists[2].ScrollPosition.X);
    }

    [Fact]
    public void A_view_adds_its_listeners_once_at_the_start()
    {
        var main = ui.Show<UIComponent>();
        var (empty, view) = (new PlainView(null), new PlainView((UIGraph)main.GetChild("plain")!));
        view.SetData("seven");
        Assert.Equal((1, null, 1, "plain"), (empty.Listening, empty.Shown, view.Listening, view.Shown?.Name));
        Assert.Equal("seven", view.Data);
    }

    private sealed class PlainView(UIGraph? component) : BaseItemView<UIGraph>(component)
    {
        public int Listening { get; private set; }

        public UIGraph? Shown => View;

        protected override void AddListeners() => Listening++;
    }
}
