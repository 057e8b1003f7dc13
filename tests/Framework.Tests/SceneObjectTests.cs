using System.Numerics;

namespace Quillmoor.Tests;

/// <summary>Searches and changes in a small tree: root (a (x, deep (x, y)), b (y), off).</summary>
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
    public void Searches_differ_in_their_order_and_say_what_they_missed()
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
    public void Components_of_a_tree_come_with_parents_or_children_first(bool childrenFirst, bool includeInactive, string names)
    {
        var areas = TransformUtil.GetComponentsInTree<BoxCollider>(root, childrenFirst, includeInactive);
        Assert.Equal(names, string.Join(' ', areas.Select(static area => area.Object)));
    }

    [Fact]
    public void Paths_layers_and_parents_follow_the_tree()
    {
        Assert.Equal("x", HierarchyUtil.GetRelativePath(deep, deep.Children[0]));
        Assert.Equal("", HierarchyUtil.GetRelativePath(deep, deep));
        Assert.Equal("", HierarchyUtil.GetRelativePath(b, deep));
        Assert.Same(root, root.SetLayer("UI").Show());
        Assert.Equal((5, 5, 0), (root.Layer, deep.Layer, off.Layer));

        b.DestroyNow();
        HierarchyUtil.SetParent(deep, b);
        Assert.Same(a, deep.Parent);
        Assert.Equal((true, false), (ObjectUtil.IsNull(b), ObjectUtil.IsNull(a)));
        HierarchyUtil.DestroyChildren(a);
        host.Advance(0.1);
        Assert.Empty(a.Children);
        Assert.Null(a.DestroyLater());
    }

    [Fact]
    public void An_object_moves_into_the_middle_of_what_is_seen_and_gets_one_area_about_it()
    {
        (root.Position, root.Rotation, root.LocalScale) = (new Vector3(5, 5, 0), 90, new Vector3(2, 2, 1));
        a.LocalPosition = new Vector3(1, 0, 0);
        a.Add<SpriteRenderer>().Size = Vector2.One;
        b.LocalPosition = new Vector3(4, 2, 0);
        b.Add<SpriteRenderer>().Size = Vector2.One;
        var before = (a.Position, b.Position);
        HierarchyUtil.Center(root);
        Assert.True(Vector3.Distance(root.Position, (before.Item1 + before.Item2) / 2) < 0.001);
        Assert.True(Vector3.Distance(before.Item1, a.Position) + Vector3.Distance(before.Item2, b.Position) < 0.001);

        var area = HierarchyUtil.CombineColliders(root);
        Assert.True(Vector2.Distance(area.Size, new Vector2(4, 3)) < 0.001);
        host.Advance(0.1);
        Assert.Same(area, Assert.Single(host.Run.Input.World.Areas));
    }

    [Fact]
    public void References_are_found_by_key_and_kind()
    {
        var camera = a.Add<Camera>();
        var data = new List<ReferenceCollectorData>
        {
            new(2, "B", a, ReferenceCollectorType.Object),
            new(1, "a", camera, ReferenceCollectorType.Animator),
            new(3, "C", camera, ReferenceCollectorType.Object),
        };
        Assert.Equal([a, a, null], data.Select(static entry => entry.GetObject()));
        data.Sort(ReferenceCollectorData.ByKey);
        Assert.Equal(["B", "C", "a"], data.Select(static entry => entry.Key));
        data.Sort(ReferenceCollectorData.ByIndex);
        Assert.Equal([1, 2, 3], data.Select(static entry => entry.Index));

        var references = (ReferenceCollectorMB)root.Add(new ReferenceCollectorMB { Data = data });
        Assert.Equal((camera, null, null), (references.Get<Camera>("a"), references.Get<Camera>("B"), references.Get("lost")));
        references.Dispose();
        Assert.Null(references.Get("a"));
    }

    private static SceneObject Add(string name, SceneObject parent)
    {
        var item = new SceneObject(name, parent);
        if (parent.Parent == null && parent.Get<BoxCollider>() == null)
            parent.Add<BoxCollider>();
        item.Add<BoxCollider>();
        return item;
    }

    private static string? PathOf(SceneObject? item) => item == null ? null : HierarchyUtil.GetPath(item);
}
