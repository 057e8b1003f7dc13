namespace Quillmoor;

/// <summary>The round buttons above the board, which belong to two screens. Spreads the visible ones evenly over the width.</summary>
internal sealed class ButtonRow
{
    private readonly SortedList<(float Place, string Name), UIButton> buttons = [];

    public static ButtonRow Lobby => GameRun.Current.Single<ButtonRow>();

    /// <summary>Adds buttons, ordered by their positions in the layouts.</summary>
    public void Add(params UIButton[] added)
    {
        foreach (var button in added)
            buttons[(button.X, button.Name)] = button;
    }

    public void Spread()
    {
        var (first, last) = (buttons.Keys[0].Place, buttons.Keys[^1].Place);
        var shown = buttons.Values.Where(static button => button is { IsDisposed: false, Visible: true }).ToList();
        foreach (var (i, button) in shown.Index())
            button.X = MathF.Round(first + (last - first) * i / Math.Max(1, shown.Count - 1));
    }
}
