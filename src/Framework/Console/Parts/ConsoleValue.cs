namespace Quillmoor;

/// <summary>A text that is read anew each frame, in as many lines as it needs. Those below stay where they are up to the least count.</summary>
public sealed class ConsoleValue : UIComponent, IConsolePart
{
    private readonly ConsoleText text = new();
    private readonly Func<string> value;
    private readonly float least;

    public ConsoleValue(float width, Func<string> value, int leastLines = 1)
    {
        (this.value, least) = (value, ConsoleText.LineHeight * leastLines);
        Width = width;
        Opaque = false;
        AddChild(text);
        Refresh();
    }

    public void Refresh()
    {
        text.Wrap(value(), Width);
        Height = Math.Max(least, text.Height);
    }
}
