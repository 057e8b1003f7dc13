/*
 * Puts a text input into a sunken box; its text can be set from outside only at creation.
 */
namespace Quillmoor;

/// <summary>A text input field.</summary>
public sealed class ConsoleField : UIComponent
{
    private readonly UITextInput input = new() { Fit = TextFit.None, Align = new Vector2(0, 0.5f), X = 5 };

    public ConsoleField(float width)
    {
        SetSize(width, ConsoleText.LineHeight + 4);
        AddChild(new UIGraph { Fill = ConsolePalette.Sunken, Line = ConsolePalette.Edge, LineWidth = 1, Radius = 3, Size = Size });
        // Takes the look from a temporary ConsoleText, so that typed text matches the console's
        // other text.
        input.Look = new ConsoleText().Look;
        input.Size = Size - new Vector2(10, 0);
        AddChild(input);
    }

    public string Text
    {
        get => input.Text;
        init => input.Text = value;
    }
}
