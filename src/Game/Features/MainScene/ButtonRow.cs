namespace Quillmoor;

/// <summary>The round buttons above the board, which belong to two screens: those that are shown stand evenly from edge to edge.</summary>
internal sealed class ButtonRow
{
    private readonly List<UIButton> buttons = [];
    private float first = float.MaxValue, last;

    public static ButtonRow Lobby => GameRun.Current.Single<ButtonRow>();

    /// <summary>Takes in buttons at the places of their layout.</summary>
    public void Add(params UIButton[] added)
    {
        buttons.RemoveAll(static button => button.IsDisposed);
        buttons.AddRange(added);
        (first, last) = (Math.Min(first, added.Min(static button => button.X)), Math.Max(last, added.Max(static button => button.X)));
        buttons.Sort(static (left, right) => left.X.CompareTo(right.X));
    }

    public void Spread()
    {
        var shown = buttons.Where(static button => button is { IsDisposed: false, Visible: true }).ToList();
        foreach (var (i, button) in shown.Index())
            button.X = MathF.Round(first + (last - first) * i / Math.Max(1, shown.Count - 1));
    }
}
