namespace Quillmoor.Engine;

/// <summary>Counts the frames since an object has last changed.</summary>
internal struct UIIdleCounter
{
    private const int ShortestWait = 3;
    private const int LongestWait = 600;
    private long stamp;
    private int frames, wait;

    /// <summary>
    /// Counts a frame and returns true if the object has been unchanged for long enough to be cached. The wait grows each time a cached object
    /// changes, and resets after <see cref="LongestWait"/> unchanged frames.
    /// </summary>
    public bool CountFrame(long now)
    {
        if (stamp == now && wait > 0)
            return ++frames >= wait;
        wait = frames < wait ? wait : frames > LongestWait ? ShortestWait : Math.Min(wait * 4, LongestWait);
        (stamp, frames, wait) = (now, 0, Math.Max(wait, ShortestWait));
        return false;
    }
}

/// <summary>Caches unchanged siblings as images, so that a frame only draws the objects that change.</summary>
internal sealed class UIImageCache(UIComponent owner)
{
    private readonly List<UICachedGroup> groups = [];

    public void Draw(List<UIObject> order, SKCanvas canvas)
    {
        foreach (var group in groups)
            group.IsUsed = false;
        var start = -1;
        for (var i = 0; i < order.Count; i++)
        {
            var item = order[i];
            if (!item.IsSeen)
                continue;
            if (item.IdleFrames.CountFrame(item.Stamp))
            {
                start = start < 0 ? i : start;
                continue;
            }
            DrawRun(order, start, i, canvas);
            start = -1;
            owner.DrawChild(item, canvas);
        }
        DrawRun(order, start, order.Count, canvas);
        for (var i = groups.Count - 1; i >= 0; i--)
        {
            if (!groups[i].IsUsed)
                Drop(groups[i]);
        }
    }

    public void Clear()
    {
        while (groups.Count > 0)
            Drop(groups[^1]);
    }

    private void DrawRun(List<UIObject> order, int start, int end, SKCanvas canvas)
    {
        if (start < 0)
            return;
        var group = Find(order, start, end);
        var isOutdated = group != null && group.IsOutdated(canvas);
        if (isOutdated)
            Drop(group!);
        if (group == null || isOutdated)
            groups.Add(group = new UICachedGroup(owner, order, start, end, canvas, isInPlace: isOutdated));
        group.IsUsed = true;
        group.Draw(canvas);
    }

    private UICachedGroup? Find(List<UIObject> order, int start, int end)
    {
        foreach (var group in groups)
        {
            if (group.Shows(order, start, end))
                return group;
        }
        return null;
    }

    private void Drop(UICachedGroup group)
    {
        groups.Remove(group);
        group.Dispose();
    }
}
