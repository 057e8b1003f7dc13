namespace Quillmoor;

/// <summary>A dictionary that creates a value when its key is first requested.</summary>
public sealed class LazyMap<TKey, TValue>(Func<TKey, TValue> onNewValueObjFunc) : IDisposable where TKey : notnull
{
    public Dictionary<TKey, TValue> Dict { get; } = [];

    public TValue Get(TKey key)
    {
        if (!Dict.TryGetValue(key, out var value))
            Dict[key] = value = onNewValueObjFunc(key);
        return value;
    }

    public void Dispose() => Dict.Clear();
}
