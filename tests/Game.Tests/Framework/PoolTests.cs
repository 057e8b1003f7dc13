using System.Numerics;
using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class PoolTests : IDisposable
{
    private readonly HeadlessHost host = TestGame.CreateRun();

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_released_effect_comes_back_as_it_was_made()
    {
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
