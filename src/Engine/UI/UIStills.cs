namespace Quillmoor.Engine;

/// <summary>How long an object has not changed, counted in drawn frames.</summary>
internal struct UIRest
{
    private const int ShortestWait = 3;
    private const int LongestWait = 600;
    private long stamp;
    private int frames, wait;

    /// <summary>Counts a frame. What changes again and again is waited for longer, until it has stood still for long.</summary>
    public bool Rests(long now)
    {
        if (stamp == now && wait > 0)
            return ++frames >= wait;
        wait = frames < wait ? wait : frames > LongestWait ? ShortestWait : Math.Min(wait * 4, LongestWait);
        (stamp, frames, wait) = (now, 0, Math.Max(wait, ShortestWait));
        return false;
    }
}

/// <summary>Keeps neighbours that stand still as pictures, so that a frame in which something else moves draws only that.</summary>
internal sealed class UIStills(UIComponent owner)
{
    private readonly List<UIStill> stills = [];

    public void Draw(List<UIObject> order, SKCanvas canvas)
    {
        foreach (var still in stills)
            still.IsUsed = false;
        var start = -1;
        for (var i = 0; i < order.Count; i++)
        {
            var item = order[i];
            if (!item.IsSeen)
                continue;
            if (item.Rest.Rests(item.Stamp))
            {
                start = start < 0 ? i : start;
                continue;
            }
            DrawRun(order, start, i, canvas);
            start = -1;
            owner.DrawChild(item, canvas);
        }
        DrawRun(order, start, order.Count, canvas);
        for (var i = stills.Count - 1; i >= 0; i--)
        {
            if (!stills[i].IsUsed)
                Drop(stills[i]);
        }
    }

    public void Clear()
    {
        while (stills.Count > 0)
            Drop(stills[^1]);
    }

    private void DrawRun(List<UIObject> order, int start, int end, SKCanvas canvas)
    {
        if (start < 0)
            return;
        var still = Find(order, start, end);
        var isOutdated = still != null && still.IsOutdated(canvas);
        if (isOutdated)
            Drop(still!);
        if (still == null || isOutdated)
            stills.Add(still = new UIStill(owner, order, start, end, canvas, isInPlace: isOutdated));
        still.IsUsed = true;
        still.Draw(canvas);
    }

    private UIStill? Find(List<UIObject> order, int start, int end)
    {
        foreach (var still in stills)
        {
            if (still.Shows(order, start, end))
                return still;
        }
        return null;
    }

    private void Drop(UIStill still)
    {
        stills.Remove(still);
        still.Dispose();
    }
}
