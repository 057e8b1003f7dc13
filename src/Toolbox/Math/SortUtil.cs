using System.Buffers;
using System.Runtime.InteropServices;

namespace Quillmoor;

public static class SortUtil
{
    /// <summary>Sorts items by a number. Calls `key` once for each item. Items with equal numbers can change their order.</summary>
    public static void SortByKey<T>(List<T> items, Func<T, int> key) => SortByKey(CollectionsMarshal.AsSpan(items), key);

    public static void SortByKey<T>(T[] items, Func<T, int> key) => SortByKey(items.AsSpan(), key);

    private static void SortByKey<T>(Span<T> items, Func<T, int> key)
    {
        var keys = ArrayPool<int>.Shared.Rent(items.Length);
        for (var i = 0; i < items.Length; i++)
            keys[i] = key(items[i]);
        keys.AsSpan(0, items.Length).Sort(items);
        ArrayPool<int>.Shared.Return(keys);
    }
}
