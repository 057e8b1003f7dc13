/*
 * Builds a page's content once, in a sheet inside a scroll area, and then only refreshes it in
 * each OnDraw. A derived page fills the sheet in DrawContent and calls Redraw when its structure
 * changes; the next OnDraw then discards the old children and builds anew.
 */
namespace Quillmoor;

/// <summary>Base class of pages that scroll.</summary>
public abstract class ScrollableDebuggerWindow : DebuggerWindow
{
    private ConsoleScroll? area;
    private ConsoleSheet sheet = null!;
    /// <summary>
    /// The last scroll offset, saved at each draw so that a rebuilt page opens at the same place.
    /// </summary>
    private float place;
    private bool isOutdated;

    public override void OnDraw(UIComponent room)
    {
        if (isOutdated)
            room.RemoveChildren(dispose: true);
        if (room.Children.Count == 0)
            Build(room);
        sheet.Refresh();
        // Refreshed values can change the sheet's height, so the row is fitted before the area is
        // refreshed.
        FitRow();
        area!.Refresh();
        place = area.Offset;
    }

    /// <summary>Adds the content to the sheet.</summary>
    protected abstract void DrawContent(ConsoleSheet sheet);

    /// <summary>Rebuilds the content in the next frame.</summary>
    protected void Redraw() => isOutdated = true;

    /// <summary>Formats a number of bytes, for example "1.50 MB".</summary>
    public static string GetByteLengthString(long size)
    {
        if (size < 1024)
            return $"{size} Bytes";
        // 1572864 bytes become 1536 and then 1.5, shown as "1.50 MB". The limit of 5 keeps the
        // index within the six unit letters.
        var (unit, length) = (0, size / 1024f);
        for (; length >= 1024 && unit < 5; length /= 1024)
            unit++;
        return $"{length.ToString("F2", CultureInfo.InvariantCulture)} {"KMGTPE"[unit]}B";
    }

    private void Build(UIComponent room)
    {
        isOutdated = false;
        area = new ConsoleScroll(room.Size);
        room.AddChild(area);
        sheet = new ConsoleSheet(area.List.Width);
        DrawContent(sheet);
        ((UIComponent)area.List.AddItem()).AddChild(sheet);
        // Needs the sheet to have a parent, so it must follow AddChild.
        FitRow();
        area.Offset = place;
    }

    private void FitRow()
    {
        area!.ContentHeight = sheet.Height;
        sheet.Parent!.Size = sheet.Size;
    }
}
