namespace Quillmoor;

/// <summary>Buttons of the lobby that close up when one of them is hidden, towards the first.</summary>
internal sealed class ButtonRow(params UIButton[] buttons)
{
    private readonly float[] places = [.. buttons.Select(static button => button.X)];

    public void CloseUp()
    {
        foreach (var (place, button) in buttons.Where(static button => button.Visible).Index())
            button.X = places[place];
    }
}
