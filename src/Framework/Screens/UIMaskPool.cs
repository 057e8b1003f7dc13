namespace Quillmoor;

/// <summary>The covers that dim what lies behind a screen, used again by the next.</summary>
internal sealed class UIMaskPool
{
    // Covers every window, also while its screen is still small.
    private const float Side = 5000;
    private readonly Queue<UIGraph> free = new();

    /// <summary>Adds a cover behind all children of a panel.</summary>
    public UIGraph Put(UIComponent panel, SKColor color, Action? onClick)
    {
        var mask = free.TryDequeue(out var used) ? used : new UIGraph
        {
            Name = "UIMask",
            Pivot = new Vector2(0.5f, 0.5f),
            PivotAsAnchor = true,
            Alpha = 0,
        };
        mask.SortingOrder = int.MinValue;
        mask.Touchable = true;
        mask.Position = panel.Size / 2;
        // The game's backdrop continues the one of a full screen at its sides, so it stays as bright.
        var hasBackdrop = panel.Children.Any(child => child is UIGraph { Ground.HasPicture: true } && child.Width >= panel.Width);
        mask.DrawRect(Side, Side, 0, SKColors.Black, hasBackdrop ? SKColors.Transparent : color);
        panel.AddChildAt(mask, 0);
        // It comes as another goes evenly: between two popups it stays as dark.
        UIUtil.Fade(mask, 1).With(Ease.QuadOut);
        if (onClick != null)
            mask.OnClick(onClick);
        return mask;
    }

    /// <summary>Lets the cover of a panel that goes fade in its place.</summary>
    public void Take(UIGraph mask, UIComponent panel)
    {
        mask.ClearClicks();
        mask.Touchable = false;
        mask.SortingOrder = 0;
        mask.Position = panel.Position + panel.Size / 2;
        panel.Parent?.AddChildAt(mask, panel.Parent.GetChildIndex(panel));
        UIUtil.Fade(mask, 0).Then(() =>
        {
            mask.RemoveFromParent();
            free.Enqueue(mask);
        });
    }
}
