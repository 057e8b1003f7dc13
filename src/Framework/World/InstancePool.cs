namespace Quillmoor;

/// <summary>
/// Keeps objects of one kind for reuse: switched off and put aside when released. One that is switched off counts as free.
/// </summary>
public sealed class InstancePool(Func<SceneObject?> make, SceneObject? releaseRoot = null, SceneObject? getRoot = null)
{
    private readonly List<Instance> instances = [];

    public int CountAll => instances.Count;

    public int CountInactive => instances.Count(static instance => !instance.Item.Active);

    public int CountActive => CountAll - CountInactive;

    /// <summary>Null when there is no template to make one from.</summary>
    public SceneObject? Get()
    {
        instances.RemoveAll(static instance => !instance.Item.IsAlive);
        var free = instances.FindLast(static instance => !instance.Item.Active);
        if (free == null)
        {
            if (make() is not { } made)
                return null;
            instances.Add(free = new Instance(made, made.LocalScale, made.LocalRotation));
        }
        // Its last user may have turned and scaled it.
        (free.Item.LocalScale, free.Item.LocalRotation) = (free.Scale, free.Rotation);
        if (getRoot != null)
            free.Item.SetParent(getRoot, keepWorld: false);
        free.Item.Active = true;
        return free.Item;
    }

    public bool Contains(SceneObject item) => instances.Exists(instance => instance.Item == item);

    public void Release(SceneObject item)
    {
        if (!item.IsAlive || !Contains(item))
            return;
        if (releaseRoot != null)
            item.SetParent(releaseRoot, keepWorld: false);
        item.Active = false;
    }

    public void ReleaseAll() => instances.ForEach(instance => Release(instance.Item));

    public void DestroyFree() => Destroy(static instance => !instance.Item.Active);

    public void Clear() => Destroy(static _ => true);

    private void Destroy(Predicate<Instance> which)
    {
        foreach (var instance in instances.FindAll(which))
            instance.Item.DestroyNow();
        instances.RemoveAll(static instance => !instance.Item.IsAlive);
    }

    private sealed record Instance(SceneObject Item, Vector3 Scale, Vector3 Rotation);
}

/// <summary>A pool for each template, by its path.</summary>
public sealed class InstancePoolSet(Func<string, SceneObject?> make, SceneObject? releaseRoot = null, SceneObject? getRoot = null)
{
    private readonly Dictionary<string, InstancePool> pools = [];

    public int CountAll => pools.Values.Sum(static pool => pool.CountAll);

    public int CountActive => pools.Values.Sum(static pool => pool.CountActive);

    public SceneObject? Get(string path)
    {
        if (!pools.TryGetValue(path, out var pool))
            pools[path] = pool = new InstancePool(() => make(path), releaseRoot, getRoot);
        return pool.Get();
    }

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
}
