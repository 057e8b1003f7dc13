namespace Quillmoor;

/// <summary>Base class of object pools. Released objects are deactivated and reused.</summary>
public abstract class Pool<T>(SceneObject? releaseRoot, SceneObject? getRoot) : IDisposable where T : class
{
    private readonly List<Entry> entries = [];

    public int CountAll => entries.Count;

    public int CountInactive => entries.Count(entry => IsFree(entry.Item));

    public int CountActive => CountAll - CountInactive;

    /// <summary>Returns a free item or creates one. Returns null if none can be created.</summary>
    public T? Get()
    {
        RemoveDestroyed();
        if ((entries.FindLast(entry => IsFree(entry.Item)) ?? Make()) is not { } free)
            return null;
        // The previous user may have rotated or scaled the object.
        (free.Object.LocalScale, free.Object.LocalRotation) = (free.Scale, free.Rotation);
        if ((getRoot ?? free.Home) is { IsAlive: true } parent)
            free.Object.SetParent(parent, keepWorld: false);
        OnGet(free.Item);
        free.Object.Active = true;
        return free.Item;
    }

    public bool Contains(T item) => entries.Exists(entry => entry.Item == item);

    public void Release(T item)
    {
        if (entries.Find(entry => entry.Item == item)?.Object is not { IsAlive: true } known)
            return;
        if (releaseRoot != null)
            known.SetParent(releaseRoot, keepWorld: false);
        known.Active = false;
        OnRelease(item);
    }

    public void ReleaseAll()
    {
        RemoveDestroyed();
        foreach (var entry in entries.FindAll(entry => !IsFree(entry.Item)))
            Release(entry.Item);
    }

    public void DestroyFree() => Destroy(entry => IsFree(entry.Item));

    public void Clear() => Destroy(static _ => true);

    public void Dispose()
    {
        Clear();
        GC.SuppressFinalize(this);
    }

    protected abstract bool IsFree(T item);

    protected abstract (T Item, SceneObject Object)? Create();

    protected virtual void OnGet(T item) { }

    protected virtual void OnRelease(T item) { }

    protected virtual void OnDestroy(T item) { }

    private Entry? Make()
    {
        if (Create() is not var (item, made))
            return null;
        var entry = new Entry(item, made, made.Parent, made.LocalScale, made.LocalRotation);
        entries.Add(entry);
        return entry;
    }

    private void RemoveDestroyed() => entries.RemoveAll(static entry => !entry.Object.IsAlive);

    private void Destroy(Predicate<Entry> which)
    {
        foreach (var entry in entries.FindAll(which))
        {
            entry.Object.DestroyNow();
            OnDestroy(entry.Item);
        }
        RemoveDestroyed();
    }

    private sealed record Entry(T Item, SceneObject Object, SceneObject? Home, Vector3 Scale, Vector3 Rotation);
}
