namespace Quillmoor.Engine;

/// <summary>A progress bar that is defined by a style of the theme instead of a layout file.</summary>
internal sealed class UIStyledBar : UIProgressBar
{
    public UIStyledBar(UIBarStyle style)
    {
        Size = new Vector2(400, 30);
        var edge = new Vector2(style.Inset);
        AddChild(new UIGraph { Name = "track", Ground = style.Track, Size = Size, Stretch = Vector2.One });
        AddChild(new UIGraph { Name = "bar", Ground = style.Bar, Size = Size - edge * 2, Position = edge, Stretch = Vector2.UnitY });
        if (style.Text is { } look)
            AddChild(new UIText { Name = "title", Look = look, Fit = TextFit.Shrink, Align = new Vector2(0.5f), Size = Size, Stretch = Vector2.One });
        OnBuilt();
    }
}
