/*
 * Attaches itself to Run.UI on creation, so the creator only has to call Show and dispose of the
 * plate at the end.
 */
namespace Quillmoor;

/// <summary>A text on a dark background, above everything else.</summary>
internal sealed class ConsolePlate : UIComponent
{
    private const int OnTop = 10001;
    private const float Edge = 6;
    private readonly UIGraph ground = new() { Fill = new SKColor(0, 0, 0, 0xb0), Radius = 4, X = -Edge };
    private readonly ConsoleText text = new();
    private string? shown;

    public ConsolePlate(float size)
    {
        (SortingOrder, Touchable) = (OnTop, false);
        text.FontSize = size;
        AddChild(ground);
        AddChild(text);
        Run.UI.AddChild(this);
    }

    public void Show(string line, SKColor color)
    {
        text.Color = color;
        // The colour is already set here, so it changes even if the same line is shown again.
        if (line == shown)
            return;
        shown = line;
        // An earlier long line may have left the text wrapped, so automatic sizing returns before
        // the width is measured.
        text.Fit = TextFit.Auto;
        text.SetText(line);
        if (text.Width > Run.UI.Width - Edge * 8)
            text.Wrap(line, Run.UI.Width - Edge * 8);
        ground.Size = text.Size + new Vector2(Edge * 2, 0);
        Visible = line.Length > 0;
    }
}
