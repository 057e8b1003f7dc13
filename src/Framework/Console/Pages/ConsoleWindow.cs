/*
 * Shows the log as a list of rows above a box with the details of one line. `OnDraw` creates the
 * UI in an empty `room`, refills the list when the log's version or a filter has changed, follows
 * the end of the log and refreshes the controls, in this order. The list works with indexes into
 * `seen`, which holds line numbers that stay valid while the log drops old lines. `Initialize`
 * must run before `OnDraw`, because it fetches the log. Filters, selection and scroll position are
 * fields here, so they survive a rebuild of the UI.
 */
namespace Quillmoor;

/// <summary>The log page: the last lines, filters by kind, and the stack trace of the selected line.</summary>
public sealed class ConsoleWindow : DebuggerWindow
{
    private const float RowHeight = ConsoleText.LineHeight;
    private const float DetailHeight = 100;
    private const float CopyWidth = 60;
    private static readonly SKColor Chosen = new(0x2f, 0x6f, 0xd8, 0x80);
    /// <summary>
    /// Numbers of the lines that pass the filters, in ascending order, as `BinarySearch` needs. A
    /// number is `RemovedCount` plus the index: with 100 removed lines, index 5 is number 105.
    /// </summary>
    private readonly List<long> seen = [];
    private readonly List<IConsolePart> parts = [];
    private ConsoleScroll list = null!, detail = null!;
    private ConsoleText message = null!, stack = null!;
    private ConsoleButton copy = null!;
    private ConsoleLog log = null!;
    private (int, bool, bool, bool, bool) shown;
    private long selected = -1;
    /// <summary>
    /// `place` is the scroll offset of the last drawn frame, used to restore it after a rebuild.
    /// `end` is the last offset that was followed, or 0 while not following.
    /// </summary>
    private float place, end;

    /// <summary>True to keep the last line visible.</summary>
    public bool LockScroll { get; set; } = true;

    public bool InfoFilter { get; set; } = true;

    public bool WarningFilter { get; set; } = true;

    public bool ErrorFilter { get; set; } = true;

    public bool FatalFilter { get; set; } = true;

    public SKColor InfoColor { get; set; } = SKColors.White;

    public SKColor WarningColor { get; set; } = new(0xff, 0xeb, 0x04);

    public SKColor ErrorColor { get; set; } = new(0xff, 0x00, 0x00);

    public SKColor FatalColor { get; set; } = new(0xb2, 0x33, 0x33);

    public override void Initialize(params object[] args)
    {
        log = GameRun.Current.Single<ConsoleLog>();
        LockScroll = InfoFilter = WarningFilter = ErrorFilter = FatalFilter = true;
    }

    public SKColor GetLogColor(LogKind kind) => kind switch
    {
        LogKind.Warning => WarningColor,
        LogKind.Error => ErrorColor,
        LogKind.Exception => FatalColor,
        _ => InfoColor,
    };

    public override void OnDraw(UIComponent room)
    {
        if (room.Children.Count == 0)
            Build(room);
        var now = (log.Version, InfoFilter, WarningFilter, ErrorFilter, FatalFilter);
        if (now != shown)
            ShowLines(list.Offset);
        shown = now;
        // Needs the content height from `ShowLines`. It can also switch `LockScroll` off, so the
        // parts are refreshed after it and the toggle shows this in the same frame.
        FollowEnd();
        place = list.Offset;
        foreach (var part in parts)
            part.Refresh();
    }

    private void Build(UIComponent room)
    {
        parts.Clear();
        var width = room.Width;
        room.AddChild(new ConsoleButton("Clear All", 100, log.Clear));
        AddToggle(room, new Vector2(112, 6), static () => "Lock Scroll", () => LockScroll, on => LockScroll = on);
        AddFilter(room, 0, "Info", LogKind.Log, () => InfoFilter, on => InfoFilter = on);
        AddFilter(room, 1, "Warning", LogKind.Warning, () => WarningFilter, on => WarningFilter = on);
        AddFilter(room, 2, "Error", LogKind.Error, () => ErrorFilter, on => ErrorFilter = on);
        AddFilter(room, 3, "Fatal", LogKind.Exception, () => FatalFilter, on => FatalFilter = on);

        const float top = ConsoleButton.UsualHeight + ConsoleText.LineHeight + ConsoleText.Gap * 2;
        // The list keeps at least three rows. In a low room the detail box then reaches past the
        // lower edge.
        var listHeight = Math.Max(RowHeight * 3, room.Height - top - DetailHeight - ConsoleText.Gap);
        list = AddBox(room, top, listHeight);
        list.List.RowMade = MakeRow;
        list.List.ItemRenderer = ShowLine;
        list.List.ItemClicked += (index, _) => Select(seen[index]);

        detail = AddBox(room, top + listHeight + ConsoleText.Gap, DetailHeight);
        (message, stack) = (new ConsoleText(isBold: true), new ConsoleText(color: ConsoleText.Dim));
        copy = new ConsoleButton("COPY", CopyWidth, Copy) { X = detail.List.Width - CopyWidth };
        var text = (UIComponent)detail.List.AddItem();
        text.Width = detail.List.Width;
        foreach (var part in new UIObject[] { message, stack, copy })
            text.AddChild(part);
        // The new list has not been scrolled yet, and with the old `end`, `FollowEnd` could take
        // that for scrolling up by the user.
        end = 0;
        ShowLines(place);
        ShowDetail();
    }

    private ConsoleScroll AddBox(UIComponent room, float y, float height)
    {
        room.AddChild(new UIGraph { Fill = ConsolePalette.Sunken, Radius = 3, Y = y, Size = new Vector2(room.Width, height) });
        var box = new ConsoleScroll(new Vector2(room.Width - 8, height - 8)) { Position = new Vector2(4, y + 4) };
        room.AddChild(box);
        parts.Add(box);
        return box;
    }

    /// <summary>
    /// `place` is the column from 0 to 3 here, not the field. The caption is a function, so it can
    /// show the current count.
    /// </summary>
    private void AddFilter(UIComponent room, int place, string name, LogKind kind, Func<bool> get, Action<bool> set) =>
        AddToggle(room, new Vector2(place * room.Width / 4, ConsoleButton.UsualHeight + ConsoleText.Gap),
            () => $"{name} ({log.CountOf(kind)})", get, set, GetLogColor(kind));

    private void AddToggle(UIComponent room, Vector2 place, Func<string> caption, Func<bool> get, Action<bool> set, SKColor? color = null)
    {
        var toggle = new ConsoleToggle(caption, room.Width / 4, get, set, color) { Position = place };
        room.AddChild(toggle);
        parts.Add(toggle);
    }

    private bool IsSeen(LogKind kind) => kind switch
    {
        LogKind.Warning => WarningFilter,
        LogKind.Error => ErrorFilter,
        LogKind.Exception => FatalFilter,
        _ => InfoFilter,
    };

    /// <summary>Updates the list. The visible lines keep their position when older lines are removed.</summary>
    private void ShowLines(float wanted)
    {
        // The number of the top visible line is the anchor for the position, so it is read before
        // `seen` is cleared.
        var first = (int)(wanted / RowHeight);
        var top = first < seen.Count ? seen[first] : -1;
        seen.Clear();
        for (var i = 0; i < log.Count; i++)
        {
            if (IsSeen(log[i].LogType))
                seen.Add(log.RemovedCount + i);
        }
        list.ContentHeight = seen.Count * RowHeight;
        list.List.ItemCount = seen.Count;
        // The selected line was removed or filtered out. Selecting it a second time deselects it.
        if (selected >= 0 && seen.BinarySearch(selected) < 0)
            Select(selected);
        if (LockScroll || top < 0)
            return;
        var now = seen.BinarySearch(top);
        wanted += ((now < 0 ? ~now : now) - first) * RowHeight;
        if (wanted != list.Offset)
            list.Offset = wanted;
    }

    /// <summary>Scrolls to the last line. Stops following it when the user scrolls up.</summary>
    private void FollowEnd()
    {
        // An offset below the followed end means that the user scrolled up, unless the list has
        // become shorter. With `end` 500 and offset 480, a `MaxOffset` of 520 ends the lock, but
        // 100, as after clearing, does not.
        if (LockScroll && list.Offset < end - 1 && end <= list.MaxOffset)
            LockScroll = false;
        // Only if necessary, because setting the offset stops a scroll that has just begun.
        if (LockScroll && list.Offset != list.MaxOffset)
            list.Offset = list.MaxOffset;
        // With 0, switching the lock on again is not mistaken for scrolling up, whatever the
        // offset is.
        end = LockScroll ? list.MaxOffset : 0;
    }

    private void MakeRow(UIObject made)
    {
        var row = (UIComponent)made;
        row.Size = new Vector2(list.List.Width, RowHeight);
        // `ShowLine` finds the background and the text by their child index, so this order must
        // stay.
        row.AddChild(new UIGraph { Size = row.Size });
        row.AddChild(new ConsoleText { X = 3 });
    }

    private void ShowLine(int index, UIObject made)
    {
        var row = (UIComponent)made;
        var node = Find(seen[index]);
        // A line that the log has already dropped gives an empty node, and the row keeps its
        // content.
        if (node.LogMessage == null)
            return;
        var time = TimeZoneInfo.ConvertTime(node.LogTime, GameRun.Current.Clock.Zone);
        row.GetChildAt<UIGraph>(0).Fill = seen[index] == selected ? Chosen : SKColors.Transparent;
        var text = row.GetChildAt<ConsoleText>(1);
        text.Color = GetLogColor(node.LogType);
        text.Cut($"[{time:HH:mm:ss.fff}][{node.LogFrameCount}] {ConsoleText.WithoutMarks(node.LogMessage)}", row.Width - 6);
    }

    /// <summary>Returns a line by its number, or an empty one if it has been removed from the log.</summary>
    private LogNode Find(long number) => number >= log.RemovedCount ? log[(int)(number - log.RemovedCount)] : default;

    /// <summary>Selects a line. Deselects it if it is already selected.</summary>
    private void Select(long number)
    {
        selected = selected == number ? -1 : number;
        detail.Offset = 0;
        ShowDetail();
        list.List.Refresh();
    }

    private void ShowDetail()
    {
        var node = selected >= 0 ? Find(selected) : default;
        copy.Visible = selected >= 0;
        message.Color = GetLogColor(node.LogType);
        message.Wrap(ConsoleText.WithoutMarks(node.LogMessage ?? ""), detail.List.Width - CopyWidth - ConsoleText.Gap);
        stack.Wrap(node.StackTrace ?? "", detail.List.Width);
        // The trace starts below the taller of message and button, so that a short message does
        // not put it under the button.
        stack.Y = Math.Max(message.Height, ConsoleButton.UsualHeight) + ConsoleText.Gap;
        detail.ContentHeight = stack.Y + stack.Height;
        message.Parent!.Height = detail.ContentHeight;
    }

    private void Copy()
    {
        // Copies the message as logged, including the marks that the page leaves out of its own
        // text.
        var node = Find(selected);
        DebugUtil.CopyToClipboard(node.LogMessage + Environment.NewLine + Environment.NewLine + node.StackTrace);
    }
}
