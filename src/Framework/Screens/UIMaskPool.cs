namespace Quillmoor;

/// <summary>The covers that dim what lies behind a screen, used again by the next.</summary>
internal sealed class UIMaskPool
{
    // Covers every window, also while its screen is still small.
    private const float Side = 5000;
    private readonly Queue<UIGraph> free = new();

    /// <summary>Lays a cover behind everything of a panel.</summary>
    public UIGraph Put(UIComponent panel, SKColor color, Action? onClick)
    {
        if (!free.TryDequeue(out var mask))
            mask = new UIGraph { Name = "UIMask", Pivot = new Vector2(0.5f, 0.5f), PivotAsAnchor = true, SortingOrder = int.MinValue };
        mask.Position = panel.Size / 2;
        mask.DrawRect(Side, Side, 0, SKColors.Black, color);
        panel.AddChildAt(mask, 0);
        if (onClick != null)
            mask.OnClick(onClick);
        return mask;
    }

    public void Take(UIGraph? mask)
    {
        if (mask == null)
            return;
        mask.RemoveFromParent();
        mask.ClearClicks();
        free.Enqueue(mask);
    }
}
