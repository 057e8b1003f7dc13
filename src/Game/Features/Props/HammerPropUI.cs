using static Quillmoor.G003_hammerProp;

namespace Quillmoor;

/// <summary>A hammer that swings over the chosen block until it is struck.</summary>
public sealed class HammerPropUI : BaseUI<com_hammerProp>
{
    /// <summary>Shows the hammer at a place of the world, turned to the side where there is room.</summary>
    public void PlayAt(Vector3 point, bool isMirrored)
    {
        var hammer = Panel.Animation;
        hammer.StrikeMove.Stop();
        hammer.Visible = true;
        hammer.Scale = isMirrored ? UIAnimConfig.MirrorX : Vector2.One;
        hammer.Position = CameraMgr.Instance.WorldToUIRoot(point) - hammer.Size / 2;
        hammer.StrikeMove.Play(times: -1);
    }

    protected override void OnConfig(UIInfo info) => info.Layer = UILayer.Normal;

    protected override void OnCreate() => Panel.Animation.Visible = false;
}

public sealed class HammerPropUICtrl() : ChosenCellCtrl<HammerPropUI>(UICtrlMsg.HammerPropOpen, UICtrlMsg.HammerPropClose)
{
    protected override void ShowAt(HammerPropUI view, (int X, int Y) cell) =>
        view.PlayAt(LevelEntity.GetCellPosition(cell), isMirrored: cell.X >= GameSettingConst.LevelSize / 2);
}
