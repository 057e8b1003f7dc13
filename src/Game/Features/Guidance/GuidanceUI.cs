using static Quillmoor.NM_beginnersGuide;

namespace Quillmoor;

/// <summary>Shows one step of the tutorial: a dimmed screen with a hole, a tip next to the hole and a pointing hand.</summary>
public sealed class GuidanceUI : BaseUI<com_beginnersGuide>
{
    private const int FirstTextId = 70000;
    private const float TipGap = 60;
    private const float HandOffset = 0.8f;
    private GuidanceRequest request = null!;

    private UIGraph Hole => Panel.Mask.Hole;

    /// <summary>Upper left corner of the hole.</summary>
    private Vector2 HoleStart => Hole.PivotAsAnchor ? Hole.Position - Hole.Size * Hole.Scale * Hole.Pivot : Hole.Position;

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.Highest;
        info.DisableSceneRaycast = true;
    }

    protected override void OnCreate() => Panel.Next.OnClick(CompleteStep);

    protected override void OnOpen()
    {
        request = Ctrl<GuidanceUICtrl>().Param;
        Panel.Mask.Alpha = request.ShowMask ? 1 : 0;
        Hole.Visible = request.Parts.HasFlag(GuidanceParts.Area);
        Panel.TipGroup.Visible = request.Parts.HasFlag(GuidanceParts.Font);
        Panel.Hand.Visible = request.Parts.HasFlag(GuidanceParts.Handle);
        Panel.Next.Visible = request.Parts.HasFlag(GuidanceParts.Next);
        Panel.Blocker.Visible = Hole.Visible && !request.ClickThrough;
        if (Hole.Visible)
            PlaceHole(request);
        if (Panel.TipGroup.Visible)
            PlaceTip(request);
        Panel.Hand.Position = request.HandPosition ?? HoleStart + Hole.Size * Hole.Scale * HandOffset;
    }

    protected override void AddListeners() => UICtrlDispatcher.AddListener(UICtrlMsg.GuidanceStepFinished, HideParts);

    private void PlaceHole(GuidanceRequest step)
    {
        var target = step.Target;
        (Hole.Size, Hole.Scale) = target == null ? (step.AreaSize, Vector2.One) : (target.Size, target.Scale);
        (Hole.Pivot, Hole.PivotAsAnchor) = target == null ? (new Vector2(0.5f), true) : (Vector2.Zero, false);
        Hole.Position = Panel.Mask.RootToLocal(target?.LocalToRoot(Vector2.Zero) ?? step.AreaPosition);
    }

    private void PlaceTip(GuidanceRequest step)
    {
        Panel.Tip.SetText(LangueConfigText.GetText(step.Id + FirstTextId, step.Row!.tipinfo));
        if (step.TipPosition is { } position)
            Panel.TipGroup.Position = position;
        else if (Hole.Visible)
            Panel.TipGroup.Y = step.TipSide == GuidanceTipSide.Down ? HoleStart.Y + Hole.Height * Hole.ScaleY + TipGap : HoleStart.Y - Panel.TipGroup.Height - TipGap;
    }

    private void CompleteStep()
    {
        Model<GuidanceModel>().CompleteCurrentStep();
        request.OnNext?.Invoke();
    }

    /// <summary>Hides a finished step, unless an earlier listener has already shown the next one.</summary>
    private void HideParts(GuidanceStep finished)
    {
        if (!IsClosed && finished.Id == request.Id)
            Panel.TipGroup.Visible = Hole.Visible = Panel.Next.Visible = Panel.Hand.Visible = false;
    }
}

/// <summary>Replaces the shown step when another one opens.</summary>
public sealed class GuidanceUICtrl() : ScreenCtrl<GuidanceUI, GuidanceRequest>(UICtrlMsg.GuidanceOpen, UICtrlMsg.GuidanceClose)
{
    public override void OpenUI(GuidanceRequest request)
    {
        base.CloseUI();
        base.OpenUI(request);
        LogUtil.Log("[GuidanceUICtrl] OpenUI:" + (View == null));
    }

    public override void CloseUI()
    {
        base.CloseUI();
        LogUtil.Log("[GuidanceUICtrl] CloseUI:" + (View == null));
    }
}
