namespace Quillmoor;

/// <summary>A list that can be changed during a loop. Changes take effect with `ApplyChanges`.</summary>
public sealed class DeferredList<T> : List<T> where T : IECSObject
{
    private readonly List<T> added = [];
    private bool hasRemovals;

    public void AddLater(T item) => added.Add(item);

    /// <summary>Marks an item for removal with its `Enabled` flag. The flag stays set.</summary>
    public void RemoveLater(T item) => hasRemovals = item.Enabled = true;

    /// <summary>Removes the first item that equals the item at the index.</summary>
    public void RemoveAtIndex(int index) => Remove(this[index]);

    /// <summary>Removes the marked items, then adds the new ones. An item that was removed and added again is therefore kept.</summary>
    public void ApplyChanges()
    {
        if (hasRemovals)
            RemoveAll(static item => item.Enabled);
        hasRemovals = false;
        AddRange(added);
        added.Clear();
    }
}
