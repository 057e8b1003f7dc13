namespace Quillmoor.Engine;

/// <summary>Children of one component that are shown and moved together.</summary>
public class UIGroup : UIObject
{
    private readonly List<UIObject> members = [];
    private bool isFitting;

    public IReadOnlyList<UIObject> Members => members;

    public void Add(UIObject item)
    {
        item.Group = this;
        members.Add(item);
        Fit();
    }

    /// <summary>Takes the place and size that its members cover.</summary>
    internal void Fit()
    {
        if (members.Count == 0)
            return;
        var (low, high) = (members[0].Position, members[0].Position + members[0].Size);
        foreach (var item in members)
            (low, high) = (Vector2.Min(low, item.Position), Vector2.Max(high, item.Position + item.Size));
        isFitting = true;
        (Position, Size) = (low, high - low);
        isFitting = false;
    }

    internal override void OnShownChanged()
    {
        foreach (var item in members)
            item.OnShownChanged();
    }

    protected override void OnMoved(Vector2 distance)
    {
        if (isFitting)
            return;
        foreach (var item in members)
            item.Position += distance;
    }

    protected internal override UIObject? HitTest(Vector2 point) => null;
}
