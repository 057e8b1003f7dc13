using System.Numerics;

namespace Quillmoor.Tests;

/// <summary>Uses the tree root (a (deep (x)), b, off).</summary>
public sealed class SceneObjectTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();
    private readonly SceneObject root = new("root");
    private readonly SceneObject a, deep, b, off;

    public SceneObjectTests()
    {
        a = new SceneObject("a", root);
        deep = new SceneObject("deep", a);
        _ = new SceneObject("x", deep);
        b = new SceneObject("b", root);
        off = new SceneObject("off", root) { Active = false };
        foreach (var item in new[] { root, a, deep, b, off })
            item.Add<BoxCollider>();
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void Paths_layers_and_parents_are_set_in_the_tree()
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
    public void An_object_is_centred_and_gets_one_collider_for_all_children()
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
        Assert.Same(area, Assert.Single(root.GetAll<BoxCollider>()));
        Assert.Same(area, Assert.Single(host.Run.Input.World.Areas));
    }

    [Fact]
    public void References_are_found_by_key_and_type()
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
}
