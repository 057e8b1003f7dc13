namespace Quillmoor;

/// <summary>Contains a pool for each template path.</summary>
public sealed class InstancePoolSet(Func<string, SceneObject?> make, SceneObject? releaseRoot = null, SceneObject? getRoot = null)
    : IDisposable
{
    private readonly Dictionary<string, InstancePool> pools = [];
    private PoolCallbacks callbacks = new();

    public int CountAll => pools.Values.Sum(static pool => pool.CountAll);

    public int CountInactive => pools.Values.Sum(static pool => pool.CountInactive);

    public int CountActive => CountAll - CountInactive;

    /// <summary>Sets the callbacks for pools that are created later.</summary>
    public void SetCallbacks(PoolCallbacks callbacks) => this.callbacks = callbacks;

    public SceneObject? Get(string path)
    {
        if (!pools.TryGetValue(path, out var pool))
        {
            pools[path] = pool = new InstancePool(() => make(path), releaseRoot, getRoot);
            pool.SetCallbacks(callbacks);
        }
        return pool.Get();
    }

    public void Release(string path, SceneObject item) => pools.GetValueOrDefault(path)?.Release(item);

    public void Release(SceneObject item) => pools.Values.FirstOrDefault(pool => pool.Contains(item))?.Release(item);

    public void ReleaseAll()
    {
        foreach (var pool in pools.Values)
            pool.ReleaseAll();
    }

    public void RemovePool(string path)
    {
        if (pools.Remove(path, out var pool))
            pool.Clear();
    }

    public void Clear()
    {
        foreach (var path in pools.Keys.ToArray())
            RemovePool(path);
    }

    public void Dispose() => Clear();
}
