namespace Quillmoor;

/// <summary>A list with a bar beside it that tells where it stands and can be pulled.</summary>
public sealed class ConsoleScroll : UIComponent, IConsolePart
{
    private const float BarWidth = 10;
    private const float ShortestBar = 24;
    private readonly UIGraph bar = new() { Fill = new SKColor(0x6b, 0x7a, 0x96), Radius = 4 };
    private float grip;

    public ConsoleScroll(Vector2 size)
    {
        Size = size;
        List.Size = size - new Vector2(BarWidth + 2, 0);
        List.ScrollItemToViewOnClick = false;
        bar.Size = new Vector2(BarWidth, ShortestBar);
        bar.X = size.X - BarWidth;
        bar.TouchBegan += Grip;
        bar.TouchMoved += Pull;
        AddChild(List);
        AddChild(bar);
    }

    public UIList List { get; } = new() { Flow = ListFlow.Down };

    /// <summary>The height of all rows.</summary>
    public float ContentHeight { get; set; }

    /// <summary>How far it can scroll.</summary>
    public float End => Math.Max(0, ContentHeight - Height);

    public float Place { get => List.ScrollPosition.Y; set => List.ScrollPosition = new Vector2(0, value); }

    private float Way => Height - bar.Height;

    public void Refresh()
    {
        bar.Visible = End > 0;
        if (End <= 0)
            return;
        bar.Height = Math.Max(ShortestBar, Height * Height / ContentHeight);
        bar.Y = Math.Clamp(Place / End, 0, 1) * Way;
    }

    private void Grip(UIEvent touch)
    {
        touch.IsCaptured = touch.IsStopped = true;
        grip = RootToLocal(touch.Position).Y - bar.Y;
    }

    private void Pull(UIEvent touch)
    {
        if (Way > 0)
            Place = (RootToLocal(touch.Position).Y - grip) / Way * End;
    }
}
