namespace Quillmoor.Engine;

/// <summary>Shows, hides and moves several children of a component together.</summary>
public class UIGroup : UIObject
{
    private readonly List<UIObject> members = [];
    private bool isFitting;

    public IReadOnlyList<UIObject> Members => members;

    /// <summary>Space between the members if they are lined up side by side in the middle of the parent, otherwise null.</summary>
    public float? Gap { get; set; }

    public void Add(UIObject item)
    {
        item.Group = this;
        members.Add(item);
        Fit();
    }

    /// <summary>Lines up the members if the group has a gap, then adopts the area that they cover.</summary>
    internal void Fit()
    {
        if (members.Count == 0)
            return;
        LineUp();
        var (low, high) = (members[0].Position, members[0].Position + members[0].Size);
        foreach (var item in members)
            (low, high) = (Vector2.Min(low, item.Position), Vector2.Max(high, item.Position + item.Size));
        isFitting = true;
        (Position, Size) = (low, high - low);
        isFitting = false;
    }

    /// <summary>Called when a member was shown, hidden or resized, or shows another text or image.</summary>
    internal void OnContentChanged()
    {
        if (Gap != null)
            Fit();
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

    /// <summary>Places the members side by side. Each takes as much space as its text or image. Hidden and empty members are skipped.</summary>
    private void LineUp()
    {
        if (Gap is not { } gap || Parent == null)
            return;
        var row = members.FindAll(static item => item.Visible && item.IsOnPage && item.Content.Width > 0);
        var x = (Parent.Width - row.Sum(static item => item.Content.Width) - gap * (row.Count - 1)) / 2;
        foreach (var item in row)
        {
            item.X = x - item.Content.Left;
            x += item.Content.Width + gap;
        }
    }
}
