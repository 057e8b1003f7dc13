/*
 * Draws a box with a mark and a caption, both read from callbacks at each Refresh. It keeps no
 * state of its own: a click hands the opposite of get to set, and the mark follows at the next
 * Refresh.
 */
namespace Quillmoor;

/// <summary>A checkbox with a caption.</summary>
public sealed class ConsoleToggle : UIComponent, IConsolePart
{
    private const float Box = 13;
    private readonly UIGraph mark = new() { Fill = ConsolePalette.Accent, Radius = 2, Size = new Vector2(Box - 6) };
    private readonly ConsoleText text = new() { X = Box + 5 };
    private readonly Func<bool> get;
    private readonly Func<string> caption;

    public ConsoleToggle(Func<string> caption, float width, Func<bool> get, Action<bool> set, SKColor? color = null)
    {
        (this.get, this.caption) = (get, caption);
        // Centres the box of 13 in a line of 18, so it starts at 2.5, and the mark 3 further down
        // at 5.5.
        mark.Position = new Vector2(3, (ConsoleText.LineHeight - Box) / 2 + 3);
        AddChild(new UIGraph { Line = ConsoleText.Dim, LineWidth = 1, Radius = 3, Y = mark.Y - 3, Size = new Vector2(Box) });
        AddChild(mark);
        AddChild(text);
        text.Color = color ?? ConsoleText.Plain;
        SetSize(width, ConsoleText.LineHeight);
        OnClick(() => set(!get()));
        Refresh();
    }

    public void Refresh()
    {
        mark.Visible = get();
        text.SetText(caption());
    }
}
