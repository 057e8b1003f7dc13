namespace Quillmoor;

/// <summary>Lists that are the rows of one table: the others follow the first one sideways.</summary>
public sealed class ListScrollLinker : IDisposable
{
    private IReadOnlyList<UIList> lists = [];

    /// <summary>Each list has its own renderer at the same place, and all have as many items.</summary>
    public void Init(IReadOnlyList<UIList> lists, IReadOnlyList<Action<int, UIObject>> renderers, int numItems)
    {
        Dispose();
        lists[0].Scrolled += Follow;
        this.lists = lists;
        foreach (var (i, list) in lists.Index())
            list.ItemRenderer = renderers[i];
        foreach (var list in lists)
            list.ItemCount = numItems;
    }

    public void Dispose()
    {
        if (lists.Count > 0)
            lists[0].Scrolled -= Follow;
        lists = [];
    }

    private void Follow()
    {
        foreach (var list in lists.Skip(1))
            list.PlaceContent(list.ScrollPosition with { X = lists[0].ScrollPosition.X });
    }
}
