namespace Quillmoor.Engine;

/// <summary>A bar made of a style of the theme.</summary>
internal sealed class UIStyledBar : UIProgressBar
{
    public UIStyledBar(UIBarStyle style)
    {
        Size = new Vector2(400, 30);
        AddChild(new UIGraph { Name = "track", Ground = style.Track, Size = Size, Stretch = Vector2.One });
        AddChild(new UIGraph { Name = "bar", Ground = style.Bar, Size = Size - new Vector2(style.Inset * 2), Position = new Vector2(style.Inset), Stretch = Vector2.UnitY });
        if (style.Text != null)
            AddChild(new UIText { Name = "title", Look = style.Text, Fit = TextFit.Shrink, Align = new Vector2(0.5f), Size = Size, Stretch = Vector2.One });
        OnBuilt();
    }
}
