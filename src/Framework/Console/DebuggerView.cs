/*
 * Draws the console and turns touches into changes of its state. `DebuggerConsoleMB` calls
 * `Refresh` in each frame while the console is active and disposes the view to hide it, so lasting
 * state is kept elsewhere: position and mode in the console, the selected tabs in the groups.
 * Buttons change only that state. `Refresh` then compares it with the last build, recorded in
 * `shown`, `chosen` and `page`, and rebuilds the whole UI when they differ.
 */
namespace Quillmoor;

/// <summary>The UI of the console: the small button, or the window with its tabs and the selected page.</summary>
internal sealed class DebuggerView : UIComponent
{
    private const int OnTop = 10000;
    private const float Strip = 25;
    private const float Edge = 6;
    private const float TabPadding = 14;
    private static readonly Vector2 IconSize = new(90, 66);
    private readonly DebuggerConsoleMB console;
    /// <summary>
    /// One entry for each level of tabs, from the root down, as they were built. With
    /// "Information/Other/Time" selected there are three.
    /// </summary>
    private readonly List<(int Index, int Count)> chosen = [];
    private UIComponent? room;
    private DebuggerWindow? page;
    private ConsoleButton? fps;
    /// <summary>
    /// The mode and the unscaled size of the last build. The default value means that nothing has
    /// been built yet.
    /// </summary>
    private (bool, Vector2) shown;
    private Vector2 grip;

    public DebuggerView(DebuggerConsoleMB console)
    {
        this.console = console;
        (Name, SortingOrder) = (nameof(DebuggerConsoleMB), OnTop);
        Run.UI.AddChild(this);
    }

    private SKRect Area
    {
        get => console.ShowFullWindow ? console.WindowRect : console.IconRect;
        set
        {
            if (console.ShowFullWindow)
                console.WindowRect = value;
            else
                console.IconRect = value;
        }
    }

    public void Refresh()
    {
        // The size must not change while the pointer is down, because it may be dragging the slider for the width.
        if (shown == default || !Run.Input.IsPointerDown)
            Fit();
        Place();
        if (fps != null)
            ShowFps(fps);
        if (room != null)
            page?.OnDraw(room);
    }

    /// <summary>Applies the size and the scale, limited to the size of the screen.</summary>
    private void Fit()
    {
        var size = console.ShowFullWindow ? new Vector2(console.WindowRect.Width, console.WindowRect.Height) : IconSize;
        if (shown != (console.ShowFullWindow, size) || !IsChosen())
            Build(size);
        // With a window of 450 x 650 and a screen of 1000 x 1000, `most` is 1000 / 470 = 2.13 and
        // 1000 / 670 = 1.49, so a wanted scale of 2 becomes 1.49. The 20 added units leave a
        // margin.
        var most = Run.UI.Size / (Size + new Vector2(DebuggerConsoleMB.DefaultWindowRect.Left * 2));
        Scale = new Vector2(Math.Min((float)console.WindowScale, Math.Min(most.X, most.Y)));
    }

    /// <summary>Applies the position, limited to the screen.</summary>
    private void Place()
    {
        // The limit is kept at zero or above, so a view larger than the screen stays at the top
        // left corner.
        var most = Vector2.Max(Vector2.Zero, Run.UI.Size - Size * Scale);
        Position = Vector2.Clamp(new Vector2(Area.Left, Area.Top) * Scale, Vector2.Zero, most);
    }

    private void Build(Vector2 size)
    {
        RemoveChildren(dispose: true);
        shown = (console.ShowFullWindow, size);
        (room, page, fps) = (null, null, null);
        chosen.Clear();
        Size = size;
        AddChild(new UIGraph { Size = size, Radius = 6, Fill = ConsolePalette.Window, Line = ConsolePalette.Edge, LineWidth = 1 });
        AddStrip(console.ShowFullWindow ? "TesselFrame Debugger" : "Debugger");
        if (console.ShowFullWindow)
        {
            AddGroup(console.Root, Strip);
            return;
        }
        fps = new ConsoleButton("", 80, () => console.ShowFullWindow = true, isBold: true) { Position = new Vector2(5, Strip + 5) };
        AddChild(fps);
    }

    /// <summary>Adds the title bar, which drags the window.</summary>
    private void AddStrip(string caption)
    {
        var strip = new UIComponent { Size = new Vector2(Width, Strip) };
        strip.AddChild(new ConsoleText(caption, isBold: true) { Fit = TextFit.Shrink, Align = new Vector2(0.5f), Size = strip.Size });
        strip.TouchBegan += touch =>
        {
            touch.IsCaptured = true;
            grip = touch.Position - Position;
        };
        strip.TouchMoved += touch =>
        {
            // The stored area is unscaled, so the position is divided by the scale. `Place` then
            // limits it to the screen, and the limited value is stored again, so the area does not
            // keep a place outside the screen.
            var place = (touch.Position - grip) / ScaleX;
            Area = SKRect.Create(place.X, place.Y, Area.Width, Area.Height);
            Place();
            Area = SKRect.Create(X / ScaleX, Y / ScaleX, Area.Width, Area.Height);
        };
        AddChild(strip);
    }

    /// <summary>Adds the tabs of a group and of its selected subgroup, then the selected page.</summary>
    private void AddGroup(DebuggerWindowGroup group, float y)
    {
        chosen.Add((group.SelectedIndex, group.DebuggerWindowCount));
        y = AddTabs(group, y);
        if (group.SelectedWindow is DebuggerWindowGroup inner)
        {
            AddGroup(inner, y);
            return;
        }
        page = group.SelectedWindow;
        var corner = new Vector2(Edge, y + 4);
        // The new `room` is empty, which makes the page create its content again in the next
        // `OnDraw`.
        room = new UIComponent { Position = corner, Size = Size - corner - new Vector2(Edge), Clips = true };
        AddChild(room);
    }

    private float AddTabs(DebuggerWindowGroup group, float y)
    {
        var names = group.GetDebuggerWindowNames().ToList();
        if (group == console.Root)
            names.Add("Close");
        if (names.Count == 0)
            return y;
        // With 438 usable units and names that want 500, there are 2 rows. Six names then make 3
        // columns with a step of 440 / 3, and each button is 2 units narrower than its step. The
        // last column needs no gap, hence the 2 added units.
        var wanted = names.Sum(static name => new ConsoleText(name, isBold: true).Width + TabPadding);
        var rows = (int)MathF.Ceiling(wanted / (Width - Edge * 2));
        var columns = (names.Count + rows - 1) / rows;
        var step = (Width - Edge * 2 + 2) / columns;
        for (var i = 0; i < names.Count; i++)
        {
            var index = i;
            AddChild(new ConsoleButton(names[i], step - 2, () => Choose(group, index), isBold: true)
            {
                Position = new Vector2(Edge + i % columns * step, y + i / columns * (ConsoleButton.UsualHeight + 2)),
                IsMarked = i == group.SelectedIndex,
            });
        }
        return y + rows * (ConsoleButton.UsualHeight + 2);
    }

    private void Choose(DebuggerWindowGroup group, int index)
    {
        // Only the "Close" button has an index past the pages, since it is added after them.
        if (index >= group.DebuggerWindowCount)
        {
            console.Minimize();
            return;
        }
        if (index == group.SelectedIndex)
            return;
        // `SelectedWindow` depends on the index, so the old page must leave before the index
        // changes, and the new one enters after it.
        group.SelectedWindow?.OnLeave();
        group.SelectedIndex = index;
        group.SelectedWindow?.OnEnter();
    }

    /// <summary>Returns true if the tabs match the selection of the groups.</summary>
    private bool IsChosen()
    {
        // For the small button, `chosen` is empty and `page` is null, so the result is true.
        DebuggerWindow? window = console.ShowFullWindow ? console.Root : null;
        foreach (var (index, count) in chosen)
        {
            // The count is compared too, because a new or removed page needs new tabs and moves
            // the index of "Close".
            if (window is not DebuggerWindowGroup group || group.SelectedIndex != index || group.DebuggerWindowCount != count)
                return false;
            window = group.SelectedWindow;
        }
        return window == page;
    }

    private void ShowFps(ConsoleButton button)
    {
        button.Caption = $"FPS: {console.CurrentFps.ToString("F2", CultureInfo.InvariantCulture)}";
        button.CaptionColor = console.LogWindow.GetLogColor(console.Log.Worst);
    }
}
