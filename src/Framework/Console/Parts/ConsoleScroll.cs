/*
 * Couples a list with a bar whose height and place follow from ContentHeight and the scroll
 * offset. The owner keeps ContentHeight up to date, and Refresh lays out the bar from it. Dragging
 * changes only the offset; the bar itself moves at the next Refresh.
 */
namespace Quillmoor;

/// <summary>A list with a draggable scroll bar.</summary>
public sealed class ConsoleScroll : UIComponent, IConsolePart
{
    private const float BarWidth = 10;
    private const float MinBarHeight = 24;
    private readonly UIGraph bar = new() { Fill = new SKColor(0x6b, 0x7a, 0x96), Radius = 4 };
    private float grip;

    public ConsoleScroll(Vector2 size)
    {
        Size = size;
        List.Size = size - new Vector2(BarWidth + 2, 0);
        List.ScrollItemToViewOnClick = false;
        bar.Size = new Vector2(BarWidth, MinBarHeight);
        bar.X = size.X - BarWidth;
        bar.TouchBegan += Grip;
        bar.TouchMoved += Drag;
        AddChild(List);
        AddChild(bar);
    }

    public UIList List { get; } = new() { Flow = ListFlow.Down };

    /// <summary>The total height of the rows.</summary>
    public float ContentHeight { get; set; }

    /// <summary>The scroll offset at the end of the list.</summary>
    public float MaxOffset => Math.Max(0, ContentHeight - Height);

    public float Offset { get => List.ScrollPosition.Y; set => List.ScrollPosition = new Vector2(0, value); }

    private float BarRange => Height - bar.Height;

    public void Refresh()
    {
        bar.Visible = MaxOffset > 0;
        if (MaxOffset <= 0)
            return;
        // With a height of 200 and 800 of content the bar is 200 * 200 / 800 = 50 high. Very long
        // lists stop at MinBarHeight, so that the bar can still be gripped.
        bar.Height = Math.Max(MinBarHeight, Height * Height / ContentHeight);
        bar.Y = Math.Clamp(Offset / MaxOffset, 0, 1) * BarRange;
    }

    private void Grip(UIEvent touch)
    {
        touch.IsCaptured = touch.IsStopped = true;
        // Keeps the distance from the bar's top to the touch, so that the bar does not jump when a
        // drag starts.
        grip = RootToLocal(touch.Position).Y - bar.Y;
    }

    private void Drag(UIEvent touch)
    {
        // Reverses the calculation in Refresh. The test prevents a division by zero if the bar
        // fills the height.
        if (BarRange > 0)
            Offset = (RootToLocal(touch.Position).Y - grip) / BarRange * MaxOffset;
    }
}
