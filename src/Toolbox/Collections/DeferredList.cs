namespace Quillmoor;

/// <summary>A list that can be changed while somebody walks through it: the changes wait until they are applied.</summary>
public sealed class DeferredList<T> : List<T> where T : IECSObject
{
    private readonly List<T> added = [];
    private bool hasRemovals;

    public void AddLater(T item) => added.Add(item);

    /// <summary>Marks the item by its own flag, which stays set.</summary>
    public void RemoveLater(T item) => hasRemovals = item.Enabled = true;

    /// <summary>Removes the first item that equals the one at the index.</summary>
    public void RemoveAtIndex(int index) => Remove(this[index]);

    /// <summary>Removals come first, so an item that was marked and added again is in the list.</summary>
    public void ApplyChanges()
    {
        if (hasRemovals)
            RemoveAll(static item => item.Enabled);
        hasRemovals = false;
        AddRange(added);
        added.Clear();
    }
}
