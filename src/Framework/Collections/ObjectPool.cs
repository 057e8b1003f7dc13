namespace Quillmoor;

/// <summary>A pool of reusable objects. Returns the object that was released last.</summary>
public class ObjectPool<T>(Action<T>? actionOnNew, Action<T>? actionOnGet, Action<T>? actionOnRelease) : IDisposable where T : class, new()
{
    private readonly Stack<T> free = new();

    public ObjectPool(Action<T>? actionOnGet = null, Action<T>? actionOnRelease = null) : this(null, actionOnGet, actionOnRelease)
    {
    }

    public int CountAll { get; private set; }

    public int CountInactive => free.Count;

    public int CountActive => CountAll - CountInactive;

    public T Get()
    {
        if (!free.TryPop(out var item))
        {
            item = new T();
            CountAll++;
            actionOnNew?.Invoke(item);
        }
        actionOnGet?.Invoke(item);
        return item;
    }

    public void Release(T item)
    {
        if (free.TryPeek(out var last) && ReferenceEquals(last, item))
        {
            // Reject a second release, because two users would then get the same object.
            LogUtil.LogError("[ObjectPool]Error: Trying to destroy object that is already released to pool!");
            return;
        }
        actionOnRelease?.Invoke(item);
        free.Push(item);
    }

    public void Clear() => free.Clear();

    public void Dispose()
    {
        free.Clear();
        actionOnNew = actionOnGet = actionOnRelease = null;
        GC.SuppressFinalize(this);
    }
}

/// <summary>A pool of lists for temporary use. They are empty when you get them.</summary>
public static class ListPool<T>
{
    public static List<T> Get() => GameRun.Current.Single<Pool>().Get();

    public static void Release(List<T> list) => GameRun.Current.Single<Pool>().Release(list);

    private sealed class Pool() : ObjectPool<List<T>>(null, static list => list.Clear());
}
