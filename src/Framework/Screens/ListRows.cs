namespace Quillmoor;

/// <summary>The row objects of a list. Each cell gets one row object, which is reused for all data that the cell shows.</summary>
public sealed class ListRows<TRow> : IDisposable where TRow : ListItem, new()
{
    private readonly LazyMap<UIObject, TRow> rows = new(static cell =>
    {
        var row = new TRow();
        row.Attach(cell);
        return row;
    });

    private object?[] data = [];

    public IEnumerable<TRow> Items => rows.Dict.Values;

    public void Show(UIList list, IEnumerable data)
    {
        this.data = [.. data.Cast<object?>()];
        list.ItemRenderer = Render;
        list.ItemCount = this.data.Length;
    }

    public void Dispose()
    {
        foreach (var row in Items)
            row.RemoveListeners();
        rows.Dispose();
    }

    private void Render(int index, UIObject cell)
    {
        var row = rows.Get(cell);
        row.Index = index;
        row.SetData(data[index]);
    }
}

public static class ListRowsExtensions
{
    /// <summary>Shows one row for each item of the data. If the rows listen to messages, dispose the result when the screen closes.</summary>
    public static ListRows<TRow> ShowRows<TRow>(this UIList list, IEnumerable data) where TRow : ListItem, new()
    {
        if (list.Data is not ListRows<TRow> rows)
            list.Data = rows = new ListRows<TRow>();
        rows.Show(list, data);
        return rows;
    }
}
