/*
 * Forms the tree of tabs. Each group keeps its children in the order of registration and remembers
 * one selected index, and enter, leave and update calls run down the selected branch to one page.
 * Paths such as "GM/Frame" are resolved one part at a time: `Split` cuts off the first part, and
 * `Find` or the registration passes the rest to the child group.
 */
namespace Quillmoor;

/// <summary>A tab that contains pages and subgroups.</summary>
public sealed class DebuggerWindowGroup : DebuggerWindow
{
    private readonly OrderedDictionary<string, DebuggerWindow> windows = [];

    public int DebuggerWindowCount => windows.Count;

    public int SelectedIndex { get; set; }

    /// <summary>
    /// Null if the group is empty or the index is past the end, for example index 2 after one of
    /// three pages was removed.
    /// </summary>
    public DebuggerWindow? SelectedWindow => SelectedIndex < windows.Count ? windows.GetAt(SelectedIndex).Value : null;

    public string[] GetDebuggerWindowNames() => [.. windows.Keys];

    public override void Shutdown()
    {
        foreach (var window in windows.Values)
            window.Shutdown();
        windows.Clear();
    }

    public override void OnEnter() => SelectedWindow?.OnEnter();

    public override void OnLeave() => SelectedWindow?.OnLeave();

    public override void OnUpdate(double elapsed, double realElapsed) => SelectedWindow?.OnUpdate(elapsed, realElapsed);

    /// <summary>Adds a page. Creates missing groups of the path.</summary>
    public void RegisterDebuggerWindow(string path, DebuggerWindow window)
    {
        if (string.IsNullOrEmpty(path))
            throw new ArgumentException("Path is invalid.");
        var (head, rest) = Split(path);
        if (rest.Length == 0)
        {
            if (!windows.TryAdd(head, window))
                throw new InvalidOperationException("Debugger window has been registered.");
            return;
        }
        if (!windows.TryGetValue(head, out var known))
            windows.Add(head, known = new DebuggerWindowGroup());
        // A name stands for a page or a group, not both: once "Console" is a page, "Console/Other"
        // throws.
        if (known is not DebuggerWindowGroup group)
            throw new InvalidOperationException("Debugger window has been registered, can not create debugger window group.");
        group.RegisterDebuggerWindow(rest, window);
    }

    public bool UnregisterDebuggerWindow(string path) => Find(path, static (group, name) =>
    {
        if (!group.windows.Remove(name, out var window))
            return false;
        // For a group, this also shuts down the pages below it.
        window.Shutdown();
        return true;
    });

    public DebuggerWindow? GetDebuggerWindow(string path) => Find(path, static (group, name) => group.windows.GetValueOrDefault(name));

    /// <summary>Selects a page and its groups. Does not call `OnEnter` and `OnLeave`.</summary>
    public bool SelectDebuggerWindow(string path) =>
        Find(path, static (group, name) => group.Select(name), static (group, name) => group.Select(name));

    /// <summary>
    /// "Information/Other/Time" gives "Information" and "Other/Time". A slash at the end does not
    /// split, so "GM/" is one name that includes the slash.
    /// </summary>
    private static (string Head, string Below) Split(string path) =>
        path.IndexOf('/') is >= 0 and var cut && cut < path.Length - 1 ? (path[..cut], path[(cut + 1)..]) : (path, "");

    /// <summary>Calls `answer` for the group that contains the last part of the path. Returns the default value if a group is missing.</summary>
    private T? Find<T>(string path, Func<DebuggerWindowGroup, string, T> answer, Func<DebuggerWindowGroup, string, bool>? pass = null)
    {
        if (string.IsNullOrEmpty(path))
            return default;
        var (head, rest) = Split(path);
        if (rest.Length == 0)
            return answer(this, head);
        if (windows.GetValueOrDefault(head) is not DebuggerWindowGroup group)
            return default;
        // Runs on the way down, before the answer. Selecting "Information/Other/Time" therefore
        // sets the index in the root, then in Information, then in Other.
        pass?.Invoke(this, head);
        return group.Find(rest, answer, pass);
    }

    private bool Select(string name)
    {
        var index = windows.IndexOf(name);
        if (index >= 0)
            SelectedIndex = index;
        return index >= 0;
    }
}
