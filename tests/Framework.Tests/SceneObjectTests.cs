namespace Quillmoor.Tests;

/// <summary>Uses the tree root (a (x, deep (x, y)), b (y), off).</summary>
public sealed class SceneObjectTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();
    private readonly SceneObject root = new("root");
    private readonly SceneObject a, deep, b, off;

    public SceneObjectTests()
    {
        a = Add("a", root);
        deep = Add("deep", a);
        Add("x", deep).Tag = "tagged";
        Add("y", deep);
        b = Add("b", root);
        Add("y", b);
        off = Add("off", root);
        off.Active = false;
        Add("x", off);
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void Searches_use_their_own_order_and_log_missing_objects()
    {
        Assert.Equal("root/b/y", PathOf(TransformUtil.FindChildObject(root, "y")));
        Assert.Equal("root/b/y", PathOf(TransformUtil.FindComponent_BFS<BoxCollider>(root, "y")?.Object));
        Assert.Equal("root/a/deep/y", PathOf(TransformUtil.FindComponent_DFS<BoxCollider>(root, "y")?.Object));
        Assert.Equal("root/a/deep/x", PathOf(TransformUtil.FindChild_ByTag(root, "tagged")));
        Assert.Equal("root/off/x", PathOf(TransformUtil.FindChildByName(off, "x")));
        Assert.Null(TransformUtil.FindChildByName(off, "x", includeInactive: false));
        Assert.Null(TransformUtil.FindChildByName(root, "root"));
        Assert.Equal("root/a", PathOf(TransformUtil.FindComponentUpwards<Camera>(a.Add<Camera>().Object.Find("deep/x"))?.Object));
        Assert.Empty(host.Lines);

        Assert.Null(TransformUtil.FindComponent_DFS<BoxCollider>(root, "lost"));
        Assert.Null(TransformUtil.FindComponent_BFS<SpriteRenderer>(root, "b"));
        Assert.Null(TransformUtil.FindComponentByPath<BoxCollider>(root, "a/lost"));
        Assert.Null(TransformUtil.FindComponentByPath<BoxCollider>(root, "a/lost", isLogged: false));
        Assert.Equal(
            ["Cann't find child transform lost in root", "Component is null, type = SpriteRenderer", "Transform is null, name = a/lost"],
            host.Lines.Select(static line => line.Message));
    }

    [Theory]
    [InlineData(true, false, "x y deep a y b root")]
    [InlineData(true, true, "x y deep a y b x off root")]
    [InlineData(false, false, "root a deep x y b y")]
    public void Components_are_returned_with_parents_or_children_first(bool childrenFirst, bool includeInactive, string names)
    {
        var areas = TransformUtil.GetComponentsInTree<BoxCollider>(root, childrenFirst, includeInactive);
        Assert.Equal(names, string.Join(' ', areas.Select(static area => area.Object)));
    }

    private static SceneObject Add(string name, SceneObject parent)
    {
        var item = new SceneObject(name, parent);
        if (parent.Parent == null && parent.Get<BoxCollider>() == null)
            parent.Add<BoxCollider>();
        item.Add<BoxCollider>();
        return item;
    }

    private static string? PathOf(SceneObject? item) => item?.Parent == null ? item?.Name : $"{PathOf(item.Parent)}/{item.Name}";
}
