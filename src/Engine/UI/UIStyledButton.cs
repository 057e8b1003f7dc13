/*
 * Builds a button from a ground, an icon and a title, and centres icon and title as one group. The
 * constructor creates the parts, and Arrange places them again whenever the title's text changes.
 */
namespace Quillmoor.Engine;

/// <summary>A button that is defined by a style of the theme instead of a layout file. The font size scales with the height.</summary>
internal sealed class UIStyledButton : UIButton
{
    private const float Gap = 14;
    private readonly UIButtonStyle style;
    private readonly UIGraph ground = new() { Name = "ground" };
    private readonly UILoader icon = new() { Name = "icon" };
    private readonly ButtonTitle title = new() { Name = "title" };

    public UIStyledButton(UIButtonStyle style)
    {
        this.style = style;
        ground.Ground = style.Ground;
        (title.Look, title.Fit, title.Align) = (style.Text, TextFit.Shrink, new Vector2(0.5f));
        foreach (var part in (UIObject[])[ground, icon, title])
            AddChild(part);
        // Only a new Text raises this. Arrange sets just the look, size and position of the title,
        // so it does not trigger itself here.
        title.Changed = Arrange;
        Size = style.Size;
        OnBuilt();
    }

    protected override void Arrange()
    {
        var (edge, side) = (style.Ground?.Edge ?? 0, Math.Min(Height * 0.3f, 24));
        var room = new Vector2(Width - side * 2, Height - edge);
        var growth = Height / style.Size.Y;
        title.Look = style.Text.Scaled(growth);
        ground.Size = Size;
        var hasIcon = icon.Url.Length > 0;
        icon.Visible = hasIcon;
        icon.Size = new Vector2(Math.Min(style.Icon.Of(Height), room.Y - 8));
        var taken = hasIcon ? icon.Width + (title.Text.Length > 0 ? Gap : 0) : 0;
        // The title first gets all the remaining room, so that its text is measured there, and is
        // then narrowed to the measured width. With a width of 300, an icon of 40 and a text of
        // 100, both is 154, the icon starts at 73 and the title at 127.
        title.Size = new Vector2(Math.Max(0, room.X - taken), room.Y);
        var both = taken + Math.Min(title.Width, title.TextSize.X);
        icon.Position = new Vector2((Width - both) / 2, (room.Y - icon.Height) / 2);
        title.Size = new Vector2(Math.Max(0, both - taken), room.Y);
        title.Position = new Vector2((Width - both) / 2 + taken, 0);
    }

    private sealed class ButtonTitle : UIText
    {
        public Action? Changed { get; set; }

        protected override void OnTextChanged() => Changed?.Invoke();
    }
}
