using System.Collections;

namespace Quillmoor.Engine.Generators;

/// <summary>A list that is compared by its items. The compiler skips a step of the generator if its input is equal to the last one.</summary>
internal sealed class Items<T>(IEnumerable<T> source) : IReadOnlyList<T>, IEquatable<Items<T>> where T : IEquatable<T>
{
    private readonly T[] items = source.ToArray();

    public int Count => items.Length;

    public T this[int index] => items[index];

    public bool Equals(Items<T>? other) => other != null && items.SequenceEqual(other.items);

    public override bool Equals(object? other) => Equals(other as Items<T>);

    public override int GetHashCode() => items.Aggregate(items.Length, (hash, item) => unchecked((hash * 31) + item.GetHashCode()));

    public IEnumerator<T> GetEnumerator() => ((IEnumerable<T>)items).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => items.GetEnumerator();
}
