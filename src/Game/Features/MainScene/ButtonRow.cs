namespace Quillmoor;

/// <summary>The round buttons above the board, which belong to two screens. Spreads the visible ones evenly over the width.</summary>
internal sealed class ButtonRow
{
    /// <summary>The upper edge of the row in the layouts.</summary>
    private const float Top = 80;

    private readonly SortedList<(float Place, string Name), UIButton> buttons = [];

    public static ButtonRow Lobby => GameRun.Current.Single<ButtonRow>();

    /// <summary>Adds the buttons of a screen that are in the row, ordered by their positions in the layouts.</summary>
    public void AddFrom(UIComponent panel)
    {
        foreach (var button in panel.Children.OfType<UIButton>().Where(static button => button.Y == Top))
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
