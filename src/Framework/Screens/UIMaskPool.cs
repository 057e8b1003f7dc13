namespace Quillmoor;

/// <summary>The covers that dim what lies behind a screen, used again by the next.</summary>
internal sealed class UIMaskPool
{
    // Covers every window, also while its screen is still small.
    private const float Side = 5000;
    private readonly Queue<UIGraph> free = new();
    private UIGraph? leaving;

    /// <summary>Lays a cover behind everything of a panel.</summary>
    public UIGraph Put(UIComponent panel, SKColor color, Action? onClick)
    {
        var mask = TakeLeaving(color) ?? (free.TryDequeue(out var used) ? used : new UIGraph
        {
            Name = "UIMask",
            Pivot = new Vector2(0.5f, 0.5f),
            PivotAsAnchor = true,
            Alpha = 0,
        });
        mask.SortingOrder = int.MinValue;
        mask.Touchable = true;
        mask.Position = panel.Size / 2;
        mask.DrawRect(Side, Side, 0, SKColors.Black, color);
        panel.AddChildAt(mask, 0);
        UIUtil.Fade(mask, 1);
        if (onClick != null)
            mask.OnClick(onClick);
        return mask;
    }

    /// <summary>Lets the cover of a panel that goes fade in its place.</summary>
    public void Take(UIGraph? mask, UIComponent panel)
    {
        if (mask == null)
            return;
        mask.ClearClicks();
        mask.Touchable = false;
        mask.SortingOrder = 0;
        mask.Position = panel.Position + panel.Size / 2;
        panel.Parent?.AddChildAt(mask, panel.Parent.GetChildIndex(panel));
        leaving = mask;
        UIUtil.Fade(mask, 0).Then(() =>
        {
            if (leaving == mask)
                leaving = null;
            mask.RemoveFromParent();
            free.Enqueue(mask);
        });
    }

    /// <summary>Between two popups it stays dark.</summary>
    private UIGraph? TakeLeaving(SKColor color)
    {
        if (leaving is not { IsDisposed: false } || leaving.Fill != color)
            return null;
        var mask = leaving;
        leaving = null;
        return mask;
    }
}
