namespace Quillmoor.Engine;

public enum ListFlow
{
    Down, Right, Grid, Pages,
}

/// <summary>Rows of one component, scrolled by drag, wheel and inertia. Of a long list only the rows in view exist.</summary>
public class UIList : UIComponent
{
    /// <summary>Up to this count all rows exist, may differ in size, and child and row have the same index.</summary>
    public const int ShortCount = 12;
    private readonly UIScroller scroller;
    private readonly SortedDictionary<int, UIObject> rows = [];
    private readonly Stack<UIObject> pool = [];
    private int itemCount, selectedIndex = -1, columns;
    private ListFlow flow;
    private Vector2 gap, rowSize;
    private SKRect padding;
    private bool isArranging;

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
    public int FirstInView => IsLong ? Grid.InView(scroller.Position, itemCount).First : rows.FirstOrDefault(row => IsInView(row.Value)).Key;

    public Vector2 ScrollPosition { get => scroller.Position; set => scroller.Position = value; }

    private bool IsLong => itemCount > ShortCount;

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

    /// <summary>Adds a row that the game fills itself; without an address it is the list's own kind.</summary>
    public UIObject AddItem(string? address = null)
    {
        var row = Create(address ?? DefaultItem);
        rows[itemCount++] = row;
        AddChild(row);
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
        while (pool.TryPop(out var row))
            row.Dispose();
        base.Dispose();
    }

    protected override void OnSizeChanged(Vector2 oldSize) => Arrange();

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

    protected internal override void OnTouchCancelled() => scroller.Release();

    protected internal override void OnWheel(UIEvent wheel) => scroller.Wheel(wheel);

    protected internal override void OnClicked(UIEvent click)
    {
        var row = click.Target;
        while (row != null && row.Parent != this)
            row = row.Parent;
        if (row != null && rows.FirstOrDefault(item => item.Value == row) is { Value: not null } found)
        {
            SelectedIndex = found.Key;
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

    private void Arrange()
    {
        if (isArranging || scroller == null || IsDisposed)
            return;
        isArranging = true;
        if (IsLong)
            ArrangeLong();
        else
            ArrangeShort();
        isArranging = false;
    }

    /// <summary>Every row has its own size; hidden ones take no room.</summary>
    private void ArrangeShort()
    {
        for (var i = 0; i < itemCount; i++)
        {
            if (!rows.ContainsKey(i))
                Take(i);
        }
        var at = new Vector2(padding.Left, padding.Top);
        var (end, thick) = (Vector2.Zero, 0f);
        var inLine = 0;
        foreach (var row in rows.Values.Where(static row => row.Visible))
        {
            if (flow == ListFlow.Pages)
                row.Size = Size;
            var isFull = columns > 0
                ? inLine == columns
                : inLine > 0 && (flow == ListFlow.Down || at.X + row.Width > Width - padding.Right + 0.5f);
            if (!Grid.IsHorizontal && isFull)
            {
                at = new Vector2(padding.Left, at.Y + thick + gap.Y);
                (thick, inLine) = (0, 0);
            }
            row.Position = at - scroller.Position;
            end = Vector2.Max(end, at + row.Size);
            at.X += row.Width + gap.X;
            thick = Math.Max(thick, row.Height);
            inLine++;
        }
        SetRange(end);
    }

    /// <summary>All rows are as large as the first; those out of view are used again.</summary>
    private void ArrangeLong()
    {
        if (rowSize == Vector2.Zero)
            rowSize = (rows.Count == 0 ? Take(0) : rows.First().Value).Size;
        var grid = Grid;
        SetRange(grid.PlaceOf(itemCount - 1) + grid.Row);
        var (first, last) = grid.InView(scroller.Position, itemCount);
        foreach (var index in rows.Keys.Where(index => index < first || index > last).ToArray())
            Drop(index);
        for (var i = first; i <= last; i++)
        {
            if (!rows.TryGetValue(i, out var row))
                Render(i, row = Take(i));
            if (flow == ListFlow.Pages)
                row.Size = Size;
            row.Position = grid.PlaceOf(i) - scroller.Position;
        }
    }

    private void SetRange(Vector2 end)
    {
        var more = end + new Vector2(padding.Right, padding.Bottom) - Size;
        scroller.Range = Grid.IsHorizontal ? new Vector2(Math.Max(0, more.X), 0) : new Vector2(0, Math.Max(0, more.Y));
        scroller.Page = flow == ListFlow.Pages ? new Vector2(Width + gap.X, 0) : Vector2.Zero;
        if (!IsLong && scroller.Range == Vector2.Zero && scroller.Position != Vector2.Zero)
            scroller.Position = Vector2.Zero;
    }

    private Vector2 PlaceOf(int index) => IsLong ? Grid.PlaceOf(index)
        : rows.TryGetValue(index, out var row) ? row.Position + scroller.Position : Vector2.Zero;

    private static bool IsInView(UIObject row) => row.Visible && row.X + row.Width > 0 && row.Y + row.Height > 0;

    private UIObject Take(int index)
    {
        if (!pool.TryPop(out var row))
            row = Create(DefaultItem);
        else if (row is UIComponent used)
            Run.UI.Packages.TranslateAll(used); // The language may have changed while it lay aside.
        rows[index] = row;
        AddChildAt(row, rows.Keys.TakeWhile(key => key < index).Count());
        return row;
    }

    private void Drop(int index)
    {
        if (!rows.Remove(index, out var row))
            return;
        RemoveChild(row);
        pool.Push(row);
    }

    private UIObject Create(string item)
    {
        var names = item.Split('/');
        var made = item.StartsWith("ui://", StringComparison.Ordinal) ? Run.UI.Packages.Create(item)
            : names.Length == 2 ? Run.UI.Packages.Create(names[0], names[1]) : null;
        made ??= new UIComponent();
        made.SizeChanged += Arrange;
        return made;
    }

    private void Render(int index, UIObject row)
    {
        if (ItemRenderer is { } render)
            Run.Guard(() => render(index, row), this);
        ShowSelected(index, row);
    }

    /// <summary>Rows that are radio buttons show which one is chosen.</summary>
    private void ShowSelected(int index, UIObject row)
    {
        if (row is UIButton { Mode: ButtonMode.Radio } button)
            button.Selected = index == selectedIndex;
    }
}
