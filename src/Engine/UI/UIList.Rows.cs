/*
 * Lays out the rows of a scrolling list and recycles those that are no longer needed. Arrange
 * picks one of two layouts, which fetch rows through TakeRow, place them relative to the scroll
 * position and pass the extent of the content to the scroller through SetRange. Removed rows wait
 * in a pool until the same item name is requested again. The rows are sorted by index, and both
 * the short layout and the child order depend on that.
 */
namespace Quillmoor.Engine;

public partial class UIList
{
    private void Arrange()
    {
        if (isArranging || scroller == null || IsDisposed)
            return;
        // Resizing a row raises SizeChanged, which calls Arrange again. The flag makes such nested
        // calls return at once.
        isArranging = true;
        var before = scroller.Range;
        if (IsLong)
            ArrangeLong();
        else
            ArrangeShort();
        isArranging = false;
        // A smaller range can leave the position beyond its end. The flag is already cleared, so a
        // call to Arrange caused by clamping would not be ignored.
        if (scroller.Range.X < before.X || scroller.Range.Y < before.Y)
            scroller.ClampPosition();
    }

    /// <summary>Creates all rows and places them one after the other. Rows may differ in size. Hidden rows take no space.</summary>
    private void ArrangeShort()
    {
        for (var i = 0; i < itemCount; i++)
        {
            if (!rows.ContainsKey(i))
                TakeRow(i, DefaultItem);
        }
        var at = new Vector2(padding.Left, padding.Top);
        var (end, thick) = (Vector2.Zero, 0f);
        var inLine = 0;
        foreach (var row in rows.Values.Where(static row => row.Visible))
        {
            if (flow == ListFlow.Pages)
                row.Size = Size;
            // Without fixed columns, a row wraps when it would pass the right padding by over half
            // a pixel. With width 300, no padding, gap 10 and rows of 100, the third would end at
            // 320 and wraps. The first in a line never wraps, however wide.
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

    /// <summary>Creates only the rows in view and reuses the others. All rows have the size of the first one.</summary>
    private void ArrangeLong()
    {
        if (rowSize == Vector2.Zero)
            rowSize = (rows.Count == 0 ? TakeRow(0, DefaultItem) : rows.First().Value).Size;
        var grid = Grid;
        SetRange(grid.PlaceOf(itemCount - 1) + grid.Row);
        var (first, last) = grid.InView(scroller.Position, itemCount);
        // Removing rows first lets the loop below reuse them from the pool.
        foreach (var index in rows.Keys.Where(index => index < first || index > last).ToArray())
            RemoveRow(index);
        for (var i = first; i <= last; i++)
        {
            if (!rows.TryGetValue(i, out var row))
                Render(i, row = TakeRow(i, DefaultItem));
            if (flow == ListFlow.Pages)
                row.Size = Size;
            row.Position = grid.PlaceOf(i) - scroller.Position;
        }
    }

    private void SetRange(Vector2 end)
    {
        // Content ending at 500 with bottom padding 10 in a list 300 high gives a range of 210.
        var more = end + new Vector2(padding.Right, padding.Bottom) - Size;
        scroller.Range = Grid.IsHorizontal ? new Vector2(Math.Max(0, more.X), 0) : new Vector2(0, Math.Max(0, more.Y));
        scroller.Page = flow == ListFlow.Pages ? new Vector2(Width + gap.X, 0) : Vector2.Zero;
    }

    private Vector2 PlaceOf(int index) => IsLong ? Grid.PlaceOf(index)
        : rows.TryGetValue(index, out var row) ? row.Position + scroller.Position : Vector2.Zero;

    private void ScrollIntoView(UIObject row)
    {
        var (start, end) = (row.Position + scroller.Position, row.Position + scroller.Position + row.Size - Size);
        // Moves only as far as needed. For a row taller or wider than the list, its start wins.
        var place = Vector2.Min(Vector2.Max(scroller.Position, end), start);
        if (CanScroll && place != scroller.Position)
            scroller.GlideTo(place);
    }

    private static bool IsInView(UIObject row) => row.Visible && row.X + row.Width > 0 && row.Y + row.Height > 0;

    private UIObject TakeRow(int index, string item)
    {
        var row = pool.FindLast(free => itemOf[free] == item);
        if (row == null)
            itemOf[row = Create(item)] = item;
        else if (pool.Remove(row) && row is UIComponent used)
            Run.UI.Packages.TranslateAll(used); // The language may have changed while the row was unused.
        rows[index] = row;
        // Counts the existing rows before this one, because a long list has gaps in its indices.
        AddChildAt(row, rows.Keys.TakeWhile(key => key < index).Count());
        return row;
    }

    private void RemoveRow(int index)
    {
        if (!rows.Remove(index, out var row))
            return;
        RemoveChild(row);
        pool.Add(row);
    }

    private UIObject Create(string item)
    {
        var names = item.Split('/');
        var made = item.StartsWith("ui://", StringComparison.Ordinal) ? Run.UI.Packages.Create(item)
            : names.Length == 2 ? Run.UI.Packages.Create(names[0], names[1]) : null;
        made ??= new UIComponent();
        // Subscribed once per created row, so pooled rows keep it.
        made.SizeChanged += Arrange;
        RowMade?.Invoke(made);
        return made;
    }

    private void Render(int index, UIObject row)
    {
        if (ItemRenderer is { } render)
            Run.Guard(() => render(index, row), this);
        // A reused row would otherwise keep the selection of its former index.
        ShowSelected(index, row);
    }

    /// <summary>Shows the selection if the rows are radio buttons.</summary>
    private void ShowSelected(int index, UIObject row)
    {
        if (row is UIButton { Mode: ButtonMode.Radio } button)
            button.Selected = index == selectedIndex;
    }
}
