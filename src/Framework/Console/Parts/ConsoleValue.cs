namespace Quillmoor;

/// <summary>A text that is updated in each frame. Grows with its content, but always has room for `minLines` lines.</summary>
public sealed class ConsoleValue : UIComponent, IConsolePart
{
    private readonly ConsoleText text = new();
    private readonly Func<string> value;
    private readonly float minHeight;

    public ConsoleValue(float width, Func<string> value, int minLines = 1)
    {
        (this.value, minHeight) = (value, ConsoleText.LineHeight * minLines);
        Width = width;
        Opaque = false;
        AddChild(text);
        Refresh();
    }

    public void Refresh()
    {
        text.Wrap(value(), Width);
        Height = Math.Max(minHeight, text.Height);
    }
}
