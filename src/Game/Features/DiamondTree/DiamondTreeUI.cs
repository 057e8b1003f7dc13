using static Quillmoor.G019_diamondTree;

namespace Quillmoor;

/// <summary>Shows the diamond tree and its next harvest. A video doubles the harvest.</summary>
public sealed class DiamondTreeUI : BaseUI<com_diamondTree>
{
    private DiamondTreeModel model = null!;
    private TimerTask timer = null!;

    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnBindModels() => model = Model<DiamondTreeModel>();

    protected override void OnCreate()
    {
        Panel.Harvest.OnClick(() => Harvest(1));
        Panel.HarvestMore.OnClick(() => RewardUtil.WatchVideoSucceed(() => Harvest(2)));
        Panel.Gift.SetText(model.RewardValue);
        Panel.Level.SetText(QMLocalDataCtrl.Instance.CurLevel);
        Panel.Multiplied.SetText("X " + ExchangeCommonVOStatic.DiamondsTreeValue);
        Panel.Rate.SetText(model.Rate.ToString("0.00%", CultureInfo.InvariantCulture));
    }

    protected override void OnOpen()
    {
        timer = TimerUtil.GetTimer().AddLoopTimer(1, _ => Tick());
        Tick();
    }

    protected override void OnClose() => timer.Remove();

    private void Tick()
    {
        Panel.StatePage.SelectedIndex = Panel.Tree.StatePage.SelectedIndex = model.IsRipe ? 1 : 0;
        Panel.Countdown.Countdown.SetText(TimeMgr.FormatHms(model.TimeLeft));
    }

    /// <summary>Harvests the tree. Does nothing if the screen was closed or the tree was harvested during the video.</summary>
    private void Harvest(int multiplier)
    {
        if (IsClosed || !model.IsRipe)
            return;
        model.Harvest(multiplier);
        RequestClose();
    }
}

public sealed class DiamondTreeUICtrl() : GuidedScreenCtrl<DiamondTreeUI>(UICtrlMsg.DiamondTreeOpen, UICtrlMsg.DiamondTreeClose)
{
    protected override bool IsGuidanceOn => Guidance.IsGuidanceShown && !Guidance.IsGuidedUI(nameof(SignUI));
}
