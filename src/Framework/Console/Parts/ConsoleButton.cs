/*
 * Lays a caption over a rounded background and sizes both from the button's own size in Arrange.
 * The setters pass their values straight to these two children.
 */
namespace Quillmoor;

/// <summary>A button. Long captions are shrunk to fit.</summary>
public sealed class ConsoleButton : UIButton
{
    public const float UsualHeight = 30;
    private static readonly SKColor Fill = new(0x3a, 0x45, 0x5c);
    private static readonly SKColor Marked = new(0x2f, 0x6f, 0xd8);
    private readonly UIGraph ground = new() { Radius = 4, Fill = Fill };
    private readonly ConsoleText caption;

    public ConsoleButton(string text, float width, Action? click = null, float height = UsualHeight, bool isBold = false)
    {
        MuteClickSound = true;
        DownEffect = DownEffect.Dark;
        caption = new ConsoleText(text, isBold) { Fit = TextFit.Shrink, Align = new Vector2(0.5f) };
        AddChild(ground);
        AddChild(caption);
        SetSize(width, height);
        // Without a click action no handler is attached. ConsoleSlider uses such buttons and
        // listens to their touch events itself.
        if (click != null)
            OnClick(click);
    }

    public string Caption { set => caption.SetText(value); }

    public SKColor CaptionColor { set => caption.Color = value; }

    public bool IsMarked { set => ground.Fill = value ? Marked : Fill; }

    protected override void Arrange()
    {
        // The caption keeps 4 free on each side, so a button 30 wide leaves 22 for the text.
        ground.Size = Size;
        (caption.X, caption.Size) = (4, Size - new Vector2(8, 0));
    }
}
