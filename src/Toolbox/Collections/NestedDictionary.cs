namespace Quillmoor;

/// <summary>A dictionary of dictionaries.</summary>
public sealed class NestedDictionary<K1, K2, V> : Dictionary<K1, Dictionary<K2, V>> where K1 : notnull where K2 : notnull
{
    public Dictionary<K2, V> GetOrCreate(K1 key)
    {
        if (!TryGetValue(key, out var inner))
            this[key] = inner = [];
        return inner;
    }

    public bool Contains(K1 key1, K2 key2) => TryGetValue(key1, out var inner) && inner.ContainsKey(key2);
}
