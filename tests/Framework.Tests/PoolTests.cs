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
}
