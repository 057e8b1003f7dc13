using System.Collections.Concurrent;

namespace Quillmoor;

/// <summary>
/// A list of listeners for each key. A listener has one parameter or none. Two listeners are equal if they are the same method of the same
/// object.
/// </summary>
/// <param name="isGuarded">True if the exception of a single listener is logged too. By default it reaches the sender.</param>
public sealed class ListenerTable<TKey>(bool isGuarded = false) where TKey : notnull
{
    private readonly ConcurrentDictionary<TKey, List<Delegate>> lists = new();

    /// <summary>Returns true if the key has a listener. Can be called from any thread, unlike all other members.</summary>
    public bool HasKey(TKey key) => lists.ContainsKey(key);

    public void Add(TKey key, Delegate listener)
    {
        if (!lists.TryGetValue(key, out var list))
            lists[key] = list = ListPool<Delegate>.Get();
        list.Add(listener);
        ListenerRecorder.Add(() => Remove(key, listener));
    }

    public void Remove(TKey key, Delegate listener)
    {
        if (lists.TryGetValue(key, out var list) && list.Remove(listener) && list.Count == 0)
            Drop(key);
    }

    /// <summary>Removes all listeners of a key.</summary>
    public void Drop(TKey key)
    {
        if (lists.TryRemove(key, out var list))
            ListPool<Delegate>.Release(list);
    }

    public void Clear() => lists.Clear();

    public IReadOnlyList<Delegate>? Get(TKey key) => lists.GetValueOrDefault(key);

    /// <summary>
    /// Calls the listeners of a key in order. If there are several, their exceptions are logged. The exception of a single listener reaches the
    /// sender, unless the table is guarded.
    /// </summary>
    public void Call<P>(TKey key, P param, string errorPrefix = "") => Call(key, param, Call, errorPrefix);

    /// <summary>Calls the listeners of a key through `call`, for listeners with other parameters.</summary>
    public void Call<P>(TKey key, P param, Action<Delegate, P> call, string errorPrefix = "")
    {
        if (!lists.TryGetValue(key, out var list) || list.Count == 0)
            return;
        if (list.Count == 1 && !isGuarded)
        {
            call(list[0], param);
            return;
        }
        var present = ListPool<Delegate>.Get();
        present.AddRange(list);
        foreach (var listener in present)
        {
            try
            {
                call(listener, param);
            }
            catch (Exception e)
            {
                LogUtil.LogError(errorPrefix.Length == 0 ? e : errorPrefix + e);
            }
        }
        ListPool<Delegate>.Release(present);
    }

    private static void Call<P>(Delegate listener, P param)
    {
        if (listener is Action<P> withParam)
            withParam(param);
        else if (listener is Action<object?> withAny)
            withAny(param);
        else
            ((Action)listener)();
    }
}
