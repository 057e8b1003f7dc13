namespace Quillmoor.Engine;

public enum ListFlow
{
    Down, Right, Grid, Pages,
}

/// <summary>Rows of one component, scrolled by drag, wheel and inertia. Of a long list only the rows in view exist.</summary>
public partial class UIList : UIComponent
{
    /// <summary>Up to this count all rows exist, may differ in size, and child and row have the same index.</summary>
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

    /// <summary>A row was clicked: its index and the row.</summary>
    public event Action<int, UIObject>? ItemClicked;

    public event Action? Scrolled;

    public event Action? ScrollEnded;

    /// <summary>The rows' component: its address or "package/component".</summary>
    public string DefaultItem { get; set; } = "";

    public ListFlow Flow { get => flow; set => Change(ref flow, value); }

    /// <summary>Rows side by side; 0 for as many as fit.</summary>
    public int Columns { get => columns; set => Change(ref columns, value); }

    public Vector2 Gap { get => gap; set => Change(ref gap, value); }

    public SKRect Padding { get => padding; set => Change(ref padding, value); }

    public bool CanScroll
    {
        get => scroller.IsEnabled;
        set => Clips = scroller.IsEnabled = value;
    }

    /// <summary>Whatever the count, all rows exist, each in its own size, and hidden ones take no room.</summary>
    public bool KeepsAllRows
    {
        get => keepsAllRows;
        set
        {
            if (Set(ref keepsAllRows, value))
                ItemCount = itemCount;
        }
    }

    /// <summary>A clicked row that is seen in part comes into view as a whole.</summary>
    public bool ScrollItemToViewOnClick { get; set; } = true;

    /// <summary>Called with each row that the list makes, before anybody fills it.</summary>
    public Action<UIObject>? RowMade { get; set; }

    /// <summary>How many rows a preview of the layout shows.</summary>
    public int PreviewCount { get; set; }

    /// <summary>Fills the row of an index.</summary>
    public Action<int, UIObject>? ItemRenderer { get; set; }

    /// <summary>The number of rows; setting it draws all rows in view anew.</summary>
    public int ItemCount
    {
        get => itemCount;
        set
        {
            itemCount = Math.Max(0, value);
            isFilledByHand &= itemCount > 0;
            foreach (var index in rows.Keys.Where(index => index >= itemCount).ToArray())
                Drop(index);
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

    /// <summary>The index of the first row in view.</summary>
    public int FirstInView => IsLong
        ? Grid.InView(scroller.Position, itemCount).First
        : rows.FirstOrDefault(static row => IsInView(row.Value)).Key;

    public Vector2 ScrollPosition { get => scroller.Position; set => scroller.Position = value; }

    /// <summary>Scrolls also beyond the list's own ends, for a list that follows another one.</summary>
    public void PlaceContent(Vector2 place) => scroller.Place(place);

    private bool IsLong => itemCount > ShortCount && !keepsAllRows && !isFilledByHand;

    private UIRowGrid Grid => new(flow == ListFlow.Pages ? Size : rowSize, gap, padding, Size, flow, columns);

    /// <summary>Calls the renderer again for the rows in view.</summary>
    public void Refresh()
    {
        foreach (var (index, row) in rows.ToArray())
            Render(index, row);
        if (!IsLong)
            Arrange();
    }

    /// <summary>The row of an index, or null while it is out of view.</summary>
    public UIObject? GetRow(int index) => rows.GetValueOrDefault(index);

    /// <summary>Adds a row that the game fills itself, of the list's own kind or of another. Such rows stay, however many.</summary>
    public UIObject AddItem(string? address = null)
    {
        isFilledByHand = true;
        var row = Take(itemCount++, address ?? DefaultItem);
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
