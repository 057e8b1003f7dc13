using System.Numerics;

namespace Quillmoor.Tests;

public sealed class PoolTests
{
    [Fact]
    public void An_object_released_twice_gets_no_two_owners()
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
    public void A_released_effect_comes_back_as_it_was_made()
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
}
