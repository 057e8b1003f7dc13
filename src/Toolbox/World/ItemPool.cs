/*
 * Binds pooled items to scene objects. ItemPool builds each item around an object from `make` and
 * forwards the hooks of Pool to it. The public methods of PoolItem keep IsInUse current and then
 * call the overridable hooks.
 */
namespace Quillmoor;

public interface IPoolItem
{
    void Create();

    void Dispose();

    void Get();

    void Release();
}

/// <summary>An item of an <see cref="ItemPool{T}"/> with its scene object.</summary>
public class PoolItem : IPoolItem
{
    public SceneObject Instance { get; internal set; } = null!;

    public bool IsInUse { get; private set; }

    public void Create() => OnCreate();

    public void Dispose() => OnDispose();

    public void Get()
    {
        // Set before the hook, so OnGet already sees the item as in use.
        IsInUse = true;
        OnGet();
    }

    public void Release()
    {
        IsInUse = false;
        OnRelease();
    }

    protected virtual void OnCreate() { }

    protected virtual void OnDispose() { }

    protected virtual void OnGet() { }

    protected virtual void OnRelease() { }
}

/// <summary>A pool of items. Each item has a scene object of the same template.</summary>
public sealed class ItemPool<T>(Func<SceneObject?> make, SceneObject? releaseRoot = null, SceneObject? getRoot = null)
    : Pool<T>(releaseRoot, getRoot) where T : PoolItem, new()
{
    /// <summary>
    /// The item's own flag decides, so an item is free from its construction until Get, and again
    /// after Release.
    /// </summary>
    protected override bool IsFree(T item) => !item.IsInUse;

    protected override (T Item, SceneObject Object)? Create()
    {
        if (make() is not { } instance)
            return null;
        // Instance is assigned before Create, so that OnCreate can use the scene object.
        var item = new T { Instance = instance };
        item.Create();
        return (item, instance);
    }

    protected override void OnGet(T item) => item.Get();

    protected override void OnRelease(T item) => item.Release();

    protected override void OnDestroy(T item) => item.Dispose();
}
