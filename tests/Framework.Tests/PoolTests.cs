using System.Numerics;

namespace Quillmoor.Tests;

public sealed class PoolTests
{
    [Fact]
    public void An_object_that_is_released_twice_is_handed_out_once()
    {
        using var host = TestHost.Create();
        var pool = new ObjectPool<List<int>>(actionOnRelease: static list => list.Clear());
        var list = pool.Get();
        list.Add(1);
        pool.Release(list);
        pool.Release(list);
        Assert.Single(host.Lines, static line => line.Kind == LogKind.Error);
        Assert.Empty(pool.Get());
        Assert.NotSame(list, pool.Get());
        Assert.Equal((2, 2), (pool.CountAll, pool.CountActive));
    }

    [Fact]
    public void A_reused_object_has_its_original_scale()
    {
        using var host = TestHost.Create();
        var (used, free) = (new SceneObject("used"), new SceneObject("free"));
        var pools = new InstancePoolSet(path => path == "lost" ? null : new SceneObject(path), free, used);
        var spark = pools.Get("spark")!;
        spark.LocalScale = new Vector3(150);
        pools.Release(spark);
        Assert.Equal((free, false), (spark.Parent, spark.Active));

        Assert.Same(spark, pools.Get("spark"));
        Assert.Equal((used, true, Vector3.One), (spark.Parent, spark.Active, spark.LocalScale));
        Assert.NotSame(spark, pools.Get("spark"));
        Assert.Null(pools.Get("lost"));
        pools.Clear();
        Assert.Equal((false, 0), (spark.IsAlive, pools.CountAll));
    }

    [Fact]
    public void Pool_callbacks_report_created_used_and_released_objects()
    {
        using var host = TestHost.Create();
        var seen = new List<string>();
        var pools = new InstancePoolSet(static path => new SceneObject(path));
        pools.Get("early");
        pools.SetCallbacks(new PoolCallbacks(
            item => seen.Add($"new {item}"), item => seen.Add($"get {item}"), item => seen.Add($"release {item}")));
        var item = pools.Get("late")!;
        pools.Release("early", item);
        pools.Release("late", item);
        pools.Get("late");
        pools.ReleaseAll();
        Assert.Equal(["new late", "get late", "release late", "get late", "release late"], seen);
        Assert.Equal((2, 2), (pools.CountAll, pools.CountInactive));
    }
}
