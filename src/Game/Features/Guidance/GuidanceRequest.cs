namespace Quillmoor;

[Flags]
public enum GuidanceParts
{
    Empty = 0,
    Font = 1,
    Area = 2,
    Handle = 4,
    Next = 8,
}

/// <summary>Position of the tip relative to the highlighted area.</summary>
public enum GuidanceTipSide
{
    UP = 0,
    Down = 1,
}

/// <summary>Describes what the overlay shows for one step. All methods do nothing if the step must not be shown.</summary>
public sealed class GuidanceRequest
{
    private readonly GuidanceModel model;

    internal GuidanceRequest(GuidanceModel model, int id, GuidanceVO? row, GuidanceTipSide tipSide, bool showMask)
    {
        (this.model, Id, Row, ShowMask, IsValid) = (model, id, row, showMask, row != null);
        if (row is not { tipinfo.Length: > 0 })
            return;
        TipSide = tipSide;
        Parts = GuidanceParts.Font;
    }

    public int Id { get; }

    public GuidanceVO? Row { get; }

    public bool IsValid { get; private set; }

    public GuidanceParts Parts { get; private set; }

    /// <summary>True if touches pass through to the highlighted area.</summary>
    public bool ClickThrough { get; private set; }

    /// <summary>The highlighted object. If it is null, <see cref="AreaPosition"/> and <see cref="AreaSize"/> are used.</summary>
    public UIObject? Target { get; private set; }

    /// <summary>Centre of the highlighted area, in coordinates of the UI root.</summary>
    public Vector2 AreaPosition { get; private set; }

    public Vector2 AreaSize { get; private set; }

    public Vector2? HandPosition { get; private set; }

    public Vector2? TipPosition { get; private set; }

    public GuidanceTipSide TipSide { get; }

    public bool ShowMask { get; }

    /// <summary>Runs after a click has completed the step.</summary>
    public Action? OnNext { get; private set; }

    public GuidanceRequest SetArea(UIObject target, bool clickThrough) => Set(GuidanceParts.Area, () => (Target, ClickThrough) = (target, clickThrough));

    public GuidanceRequest SetArea(Vector2 position, Vector2 size, bool clickThrough) =>
        Set(GuidanceParts.Area, () => (AreaPosition, AreaSize, ClickThrough) = (position, size, clickThrough));

    public GuidanceRequest SetNext(Action? callback) => Set(GuidanceParts.Next, () => OnNext = callback);

    public GuidanceRequest SetHand(Vector2? position) => Set(GuidanceParts.Handle, () => HandPosition = position);

    public GuidanceRequest SetTipPosition(Vector2 position) => Set(GuidanceParts.Empty, () => TipPosition = position);

    /// <summary>Shows the step. Drops the request if another step is active.</summary>
    public GuidanceRequest Show()
    {
        if (model.CurrentStep is { } running)
        {
            LogUtil.Log("上一个新手引导未结束:" + running.Id);
            IsValid = false;
        }
        else if (IsValid)
        {
            model.Show(this);
        }
        return this;
    }

    private GuidanceRequest Set(GuidanceParts part, Action set)
    {
        if (!IsValid)
            return this;
        set();
        Parts |= part;
        return this;
    }
}
