namespace Quillmoor;

/// <summary>Provides the dark masks behind popups and reuses them.</summary>
internal sealed class UIMaskPool
{
    private readonly Queue<UIGraph> free = new();

    /// <summary>Adds a mask behind all children of a panel.</summary>
    public UIGraph Show(UIComponent panel, SKColor color, Action? onClick)
    {
        var mask = free.TryDequeue(out var used) ? used : new UIGraph
        {
            Name = "UIMask",
            Pivot = new Vector2(0.5f, 0.5f),
            PivotAsAnchor = true,
        };
        mask.Alpha = 1;
        mask.SortingOrder = int.MinValue;
        mask.Touchable = true;
        mask.Position = panel.Size / 2;
        // Next to a full screen, the window shows more of its background image. A dark mask would make those sides darker than the screen.
        var hasBackdrop = panel.Children.Any(child => child is UIGraph { Ground.HasPicture: true } && child.Width >= panel.Width);
        mask.DrawRect(UIUtil.MaskSide, UIUtil.MaskSide, 0, SKColors.Black, hasBackdrop ? SKColors.Transparent : color);
        panel.AddChildAt(mask, 0);
        if (onClick != null)
            mask.OnClick(onClick);
        return mask;
    }

    /// <summary>Moves the mask of a closing panel to the panel's parent and fades it out.</summary>
    public void FadeOut(UIGraph mask, UIComponent panel)
    {
        mask.ClearClicks();
        mask.Touchable = false;
        mask.SortingOrder = 0;
        mask.Position = panel.Position + panel.Size / 2;
        // The panel may still be fading in.
        mask.Alpha *= panel.Alpha;
        panel.Parent?.AddChildAt(mask, panel.Parent.GetChildIndex(panel));
        UIUtil.Fade(mask, 0).Then(() =>
        {
            mask.RemoveFromParent();
            free.Enqueue(mask);
        });
    }
}
