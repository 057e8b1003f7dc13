namespace Quillmoor.Engine;

public enum ListFlow
{
    Down, Right, Grid, Pages,
}

/// <summary>A scrolling list. All rows are instances of one component. A long list creates only the rows in view.</summary>
public partial class UIList : UIComponent
{
    /// <summary>A list with at most this many rows creates all of them. They may differ in size, and row and child have the same index.</summary>
    public const int ShortCount = 12;
    private readonly UIScroller scroller;
    private readonly SortedDictionary<int, UIObject> rows = [];
    private readonly Dictionary<UIObject, string> itemOf = [];
    private readonly List<UIObject> pool = [];
    private int itemCount, selectedIndex = -1, columns;
    private ListFlow flow;
    private Vector2 gap, rowSize;
    private SKRect padding;
    private bool isArranging, keepsAllRows, isFilledByHand;

    public UIList()
    {
        Clips = true;
        scroller = new UIScroller(this, OnScrolled);
    }

    /// <summary>Raised with the index and the row that was clicked.</summary>
    public event Action<int, UIObject>? ItemClicked;

    public event Action? Scrolled;

    public event Action? ScrollEnded;

    /// <summary>The component of the rows: an address or "package/component".</summary>
    public string DefaultItem { get; set; } = "";

    public ListFlow Flow { get => flow; set => Change(ref flow, value); }

    /// <summary>Number of columns. 0 means as many as fit.</summary>
    public int Columns { get => columns; set => Change(ref columns, value); }

    public Vector2 Gap { get => gap; set => Change(ref gap, value); }

    public SKRect Padding { get => padding; set => Change(ref padding, value); }

    public bool CanScroll
    {
        get => scroller.IsEnabled;
        set => Clips = scroller.IsEnabled = value;
    }

    /// <summary>Creates all rows of a long list, too. Rows may then differ in size, and hidden rows take no space.</summary>
    public bool KeepsAllRows
    {
        get => keepsAllRows;
        set
        {
            if (Set(ref keepsAllRows, value))
                ItemCount = itemCount;
        }
    }

    /// <summary>Scrolls a partly visible row into view when it is clicked.</summary>
    public bool ScrollItemToViewOnClick { get; set; } = true;

    /// <summary>Called for each new row before it is filled.</summary>
    public Action<UIObject>? RowMade { get; set; }

    /// <summary>Number of rows in previews of the layout.</summary>
    public int PreviewCount { get; set; }

    /// <summary>Fills a row. Gets its index and the row.</summary>
    public Action<int, UIObject>? ItemRenderer { get; set; }

    /// <summary>Number of rows. Setting it refreshes all rows in view.</summary>
    public int ItemCount
    {
        get => itemCount;
        set
        {
            itemCount = Math.Max(0, value);
            isFilledByHand &= itemCount > 0;
            foreach (var index in rows.Keys.Where(index => index >= itemCount).ToArray())
                RemoveRow(index);
            Arrange();
            Refresh();
        }
    }

    public int SelectedIndex
    {
        get => selectedIndex;
        set
        {
            selectedIndex = value;
            foreach (var (index, row) in rows)
                ShowSelected(index, row);
        }
    }

    /// <summary>Index of the first row in view.</summary>
    public int FirstInView => IsLong
        ? Grid.InView(scroller.Position, itemCount).First
        : rows.FirstOrDefault(static row => IsInView(row.Value)).Key;

    public Vector2 ScrollPosition { get => scroller.Position; set => scroller.Position = value; }

    /// <summary>Scrolls to a position without limiting it to the list's content. Used by a list that follows another one.</summary>
    public void PlaceContent(Vector2 place) => scroller.JumpTo(place);

    private bool IsLong => itemCount > ShortCount && !keepsAllRows && !isFilledByHand;

    private UIRowGrid Grid => new(flow == ListFlow.Pages ? Size : rowSize, gap, padding, Size, flow, columns);

    /// <summary>Fills the rows in view again.</summary>
    public void Refresh()
    {
        foreach (var (index, row) in rows.ToArray())
            Render(index, row);
        if (!IsLong)
            Arrange();
    }

    /// <summary>Returns the row at an index, or null if the row does not exist because it is out of view.</summary>
    public UIObject? GetRow(int index) => rows.GetValueOrDefault(index);

    /// <summary>Adds a row that the caller fills. The row can be an instance of another component. All rows of such a list exist.</summary>
    public UIObject AddItem(string? address = null)
    {
        isFilledByHand = true;
        var row = TakeRow(itemCount++, address ?? DefaultItem);
        Arrange();
        return row;
    }

    public void ScrollTo(int index, bool animated = false)
    {
        if (itemCount == 0)
            return;
        var place = PlaceOf(Math.Clamp(index, 0, itemCount - 1)) - new Vector2(padding.Left, padding.Top);
        if (animated)
            scroller.GlideTo(place);
        else
            scroller.Position = place;
    }

    public override void Dispose()
    {
        pool.ForEach(static row => row.Dispose());
        base.Dispose();
    }

    protected override void OnSizeChanged(Vector2 oldSize) => Arrange();

    internal override void OnChildVisible() => Arrange();

    protected internal override void OnTouchBegin(UIEvent touch)
    {
        base.OnTouchBegin(touch);
        scroller.Press(touch);
    }

    protected internal override void OnTouchMove(UIEvent touch)
    {
        base.OnTouchMove(touch);
        scroller.Drag(touch);
    }

    protected internal override void OnTouchEnd(UIEvent touch)
    {
        base.OnTouchEnd(touch);
        scroller.Release();
    }

    protected internal override void OnTouchCancelled()
    {
        base.OnTouchCancelled();
        scroller.Release();
    }

    protected internal override void OnWheel(UIEvent wheel) => scroller.Wheel(wheel);

    protected internal override void OnClicked(UIEvent click)
    {
        var row = click.Target;
        while (row != null && row.Parent != this)
            row = row.Parent;
        if (row != null && rows.FirstOrDefault(item => item.Value == row) is { Value: not null } found)
        {
            SelectedIndex = found.Key;
            if (ScrollItemToViewOnClick)
                ScrollIntoView(row);
            ItemClicked?.Invoke(found.Key, row);
        }
        base.OnClicked(click);
    }

    private void Change<T>(ref T place, T value)
    {
        if (Set(ref place, value))
            Arrange();
    }

    private void OnScrolled(bool ended)
    {
        Arrange();
        Scrolled?.Invoke();
        if (ended)
            ScrollEnded?.Invoke();
    }
}
