using System.Numerics;

namespace Quillmoor.Tests;

public sealed class PointerTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();
    private readonly List<string> seen = [];

    public PointerTests() => new SceneObject("camera").Add<Camera>();

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData(true, "upper")]
    [InlineData(false, "upper lower")]
    public void A_click_is_forwarded_to_the_nearest_object_behind_or_to_all(bool once, string clicked)
    {
        AddButton("lower");
        AddButton("upper");
        AddArea("second overlay").Add<EventPenetrater>().IsPenetrateOnce = once;
        AddArea("overlay").Add<ClickPenetrater>().IsPenetrateOnce = once;
        Click();
        Assert.Equal(clicked, string.Join(' ', seen));
    }

    [Theory]
    [InlineData(false, false, "button")]
    [InlineData(true, false, "")]
    [InlineData(false, true, "")]
    public void A_touch_is_forwarded_unless_a_visible_object_blocks_it(
        bool isSeen, bool passesOn, string clicked)
    {
        AddButton("button");
        var between = AddArea("between");
        if (isSeen)
            between.Add<SpriteRenderer>();
        if (passesOn)
            between.Add<TouchPassPenetrater>();
        AddArea("overlay").Add<TouchPassPenetrater>();
        Click();
        Assert.Equal(clicked, string.Join(' ', seen));
    }

    [Fact]
    public void A_forwarded_drag_stays_with_its_object()
    {
        var drags = AddArea("slider").Add<DragListener>();
        drags.OnDrag += _ => seen.Add("drag");
        drags.OnEndDrag += _ => seen.Add("end");
        AddArea("overlay").Add<TouchPassPenetrater>();
        Send(InputKind.PointerDown, 360);
        Send(InputKind.PointerMove, 400);
        Send(InputKind.PointerMove, 700);
        Send(InputKind.PointerUp, 700);
        Assert.Equal(["drag", "drag", "end"], seen);
    }

    [Fact]
    public void A_drag_connector_forwards_drags_and_leaves_clicks_to_the_parent()
    {
        AddButton("parent");
        var drags = new SceneObject("slider").Add<DragListener>();
        drags.OnClick += _ => seen.Add("slider clicked");
        drags.OnDrag += _ => seen.Add("drag");
        var handle = AddArea("handle");
        handle.SetParent(host.Run.Scene.Find("parent"));
        handle.Add<DragConnector>().Listener = drags;
        Click();
        Send(InputKind.PointerDown, 360);
        Send(InputKind.PointerMove, 400);
        Send(InputKind.PointerUp, 400);
        Assert.Equal(["parent", "drag"], seen);
    }

    [Fact]
    public void The_selected_object_gets_select_submit_and_deselect_events()
    {
        var items = new[] { "a", "b" }.Select(name =>
        {
            var listener = PointerListener.GetForm2D<EventListener>(new SceneObject(name), addCollider: true);
            listener.OnSelect += _ => seen.Add(name + " selected");
            listener.OnDeselect += _ => seen.Add(name + " deselected");
            listener.OnSubmit += _ => seen.Add(name + " submitted");
            return listener.Object;
        }).ToArray();
        host.Run.Input.World.Selected = items[0];
        host.Run.Input.World.Selected = items[1];
        host.Run.Input.Add(new InputEvent(InputKind.KeyDown, Key: Key.Enter));
        host.Advance(0.1);
        Assert.Equal(["a selected", "a deselected", "b selected", "b submitted"], seen);
    }

    private static SceneObject AddArea(string name)
    {
        var item = new SceneObject(name);
        item.Add<BoxCollider>();
        return item;
    }

    private void AddButton(string name) => AddArea(name).Add<ClickListener>().OnClick += _ => seen.Add(name);

    private void Click() => host.Click(360, 640);

    private void Send(InputKind kind, float x)
    {
        host.Run.Input.Add(new InputEvent(kind, new Vector2(x, 640)));
        host.Advance(0.05);
    }
}
