namespace Quillmoor;

/// <summary>A red dot in a tree. A dot is also red if one of its descendants is.</summary>
public sealed class RedDotNode(uint msgId, bool isRed = false)
{
    private readonly List<RedDotNode> children = [];

    public uint MsgId { get; } = msgId;

    public bool IsRed { get; internal set; } = isRed;

    public RedDotNode? Parent { get; private set; }

    public IReadOnlyList<RedDotNode> Children => children;

    public void SetParent(RedDotNode parent)
    {
        Parent = parent;
        if (!parent.children.Contains(this))
            parent.children.Add(this);
    }

    public void SetRed(bool red)
    {
        if (IsRed == red || (!red && HasRedBelow(this)))
            return;
        IsRed = red;
        // The parent gets the current state, because a listener may have changed it again.
        RedDotDispatcher.Instance.Dispatch(this);
        if (Parent != null)
            Parent.SetRed(IsRed);
        else
            RedDotDispatcher.Instance.SaveRecords();
    }

    private static bool HasRedBelow(RedDotNode node) => node.children.Exists(static child => child.IsRed || HasRedBelow(child));
}
