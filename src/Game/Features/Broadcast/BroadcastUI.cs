using static Quillmoor.CS607_broadcast;

namespace Quillmoor;

/// <summary>A banner in which broadcasts scroll past, one after the other.</summary>
public sealed class BroadcastUI : BaseUI<com_broadcast>
{
    private const float Speed = 200;
    private const float Gap = 250;
    private readonly List<UIText> passing = [];
    private bool movesRight;

    public bool IsClosing => Panel.Line.ShutMove.IsPlaying;

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.Highest;
        info.NeedUpdate = true;
    }

    protected override void OnCreate() => Panel.Opaque = false;

    protected override void OnOpen() => Panel.Line.OpenMove.Play(() => StartNext());

    protected override void OnRefresh()
    {
        foreach (var text in passing.ToArray())
            Move(text);
    }

    private void Move(UIText text)
    {
        text.X += (movesRight ? Speed : -Speed) * (float)GameRun.Current.Clock.Delta;
        var behind = movesRight ? text.X : Panel.Line.Width - text.Width - text.X;
        if (text == passing[^1] && behind >= Gap)
            StartNext();
        if (behind < Panel.Line.Width)
            return;
        passing.Remove(text);
        text.X = Panel.Line.Width;
        if (passing.Count > 0 || StartNext())
            return;
        Panel.ShutMove.Play();
        Panel.Line.ShutMove.Play(RequestClose);
    }

    private bool StartNext()
    {
        var free = new[] { Panel.Line.First, Panel.Line.Second }.FirstOrDefault(text => !passing.Contains(text));
        if (free == null || Model<BroadcastModel>().DequeueText() is not { } message)
            return false;
        // Moves the banner to the front, above screens that were opened since.
        Root!.Parent?.SetChildIndex(Root, Root.Parent.Children.Count);
        free.SetText(message);
        // Text from right to left has to move to the right, so that its first word appears first.
        if (passing.Count == 0)
            movesRight = free.BeginsAtRight;
        free.X = movesRight ? -free.Width : Panel.Line.Width;
        passing.Add(free);
        return true;
    }
}
