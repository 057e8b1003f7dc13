namespace Quillmoor.Tests;

public sealed class ItemPoolTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();
    private readonly List<string> seen = [];

    public void Dispose() => host.Dispose();

    [Fact]
    public void An_item_is_free_only_after_its_release()
    {
        var pool = new ItemPool<Spark>(static () => new SceneObject("spark"));
        var spark = pool.Get()!;
        spark.Instance.Active = false;
        Assert.NotSame(spark, pool.Get());
        pool.Release(spark);
        Assert.Equal((2, 1), (pool.CountAll, pool.CountActive));
        Assert.Same(spark, pool.Get());
        pool.Clear();
        Assert.Equal("create get release get dispose", spark.Life);
        Assert.Equal((0, false), (pool.CountAll, spark.Instance.IsAlive));
    }

    private sealed class Spark : PoolItem
    {
        public string Life { get; private set; } = "";

        protected override void OnCreate() => Life += "create";

        protected override void OnGet() => Life += " get";

        protected override void OnRelease() => Life += " release";

        protected override void OnDispose() => Life += " dispose";
    }
}
