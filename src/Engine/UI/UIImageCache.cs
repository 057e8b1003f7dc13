namespace Quillmoor.Engine;

/// <summary>How long an object has not changed, counted in drawn frames.</summary>
internal struct UIIdleCounter
{
    private const int ShortestWait = 3;
    private const int LongestWait = 600;
    private long stamp;
    private int frames, wait;

    /// <summary>Counts a frame. What changes again and again is waited for longer, until it has stood group for long.</summary>
    public bool CountFrame(long now)
    {
        if (stamp == now && wait > 0)
            return ++frames >= wait;
        wait = frames < wait ? wait : frames > LongestWait ? ShortestWait : Math.Min(wait * 4, LongestWait);
        (stamp, frames, wait) = (now, 0, Math.Max(wait, ShortestWait));
        return false;
    }
}

/// <summary>Keeps neighbours that stand group as pictures, so that a frame in which something else moves draws only that.</summary>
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
