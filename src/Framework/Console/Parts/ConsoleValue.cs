namespace Quillmoor;

/// <summary>A text that is read anew each frame, in as many lines as it needs.</summary>
public sealed class ConsoleValue : UIComponent, IConsolePart
{
    private readonly ConsoleText text = new();
    private readonly Func<string> value;

    public ConsoleValue(float width, Func<string> value)
    {
        this.value = value;
        Width = width;
        Opaque = false;
        AddChild(text);
        Refresh();
    }

    public void Refresh()
    {
        text.Wrap(value(), Width);
        Height = text.Height;
    }
}
