namespace Quillmoor;

/// <summary>A pool of objects from one template. Inactive objects are free.</summary>
public sealed class InstancePool(Func<SceneObject?> make, SceneObject? releaseRoot = null, SceneObject? getRoot = null)
    : Pool<SceneObject>(releaseRoot, getRoot)
{
    private PoolCallbacks callbacks = new();

    public void SetCallbacks(PoolCallbacks callbacks) => this.callbacks = callbacks;

    protected override bool IsFree(SceneObject item) => !item.Active;

    protected override (SceneObject Item, SceneObject Object)? Create()
    {
        if (make() is not { } item)
            return null;
        callbacks.OnCreate?.Invoke(item);
        return (item, item);
    }

    protected override void OnGet(SceneObject item) => callbacks.OnGet?.Invoke(item);

    protected override void OnRelease(SceneObject item) => callbacks.OnRelease?.Invoke(item);
}

/// <summary>Callbacks for objects that a pool creates, hands out or takes back.</summary>
public sealed record PoolCallbacks(
    Action<SceneObject>? OnCreate = null, Action<SceneObject>? OnGet = null, Action<SceneObject>? OnRelease = null);
