namespace Quillmoor;

/// <summary>Synchronises the horizontal scrolling of lists, for example the rows of a table. The others follow the first one.</summary>
public sealed class ListScrollLinker : IDisposable
{
    private IReadOnlyList<UIList> lists = [];

    /// <summary>Sets up the lists. `renderers` has one entry for each list.</summary>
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
