using static Quillmoor.G003_hammerProp;

namespace Quillmoor;

/// <summary>A hammer that hovers over the chosen block until it strikes.</summary>
public sealed class HammerPropUI : BaseUI<com_hammerProp>
{
    private const float LineBelow = 40;
    private const float LineAbove = -244;

    /// <summary>
    /// Shows the hammer at a world position, and the instruction below the block. In the lowest row the instruction is above the hammer, so that it
    /// covers no tool.
    /// </summary>
    public void PlayAt(Vector3 point, bool isMirrored, bool isLowestRow)
    {
        var hammer = Panel.Animation;
        hammer.HoverMove.Stop();
        hammer.Visible = Panel.Again.Visible = true;
        hammer.Scale = isMirrored ? UIAnimConfig.MirrorX : Vector2.One;
        var place = CameraMgr.Instance.WorldToUIRoot(point);
        hammer.Position = place - hammer.Size / 2;
        hammer.HoverMove.Play(times: -1);
        Panel.Again.Position = place + new Vector2(-Panel.Again.Width / 2, isLowestRow ? LineAbove : LineBelow);
        UIGeometryUtil.ClampInside(Panel.Again, Panel, GameSettingConst.ToolMargin);
    }

    protected override void OnConfig(UIInfo info) => info.Layer = UILayer.Normal;

    protected override void OnCreate() => Panel.Animation.Visible = false;
}

public sealed class HammerPropUICtrl() : ChosenCellCtrl<HammerPropUI>(UICtrlMsg.HammerPropOpen, UICtrlMsg.HammerPropClose)
{
    private const double StrikeSeconds = 0.4;

    protected override void ShowAt(HammerPropUI view, (int X, int Y) cell) => view.PlayAt(LevelEntity.GetCellPosition(cell), IsMirrored(cell), cell.Y == 0);

    /// <summary>Plays the strike as an effect, because the screen with the hovering hammer closes.</summary>
    protected override void OnPropUsed((int X, int Y) cell) =>
        GameDispatcher.Dispatch(GameMsg.PlayEffect, new PlayEffectData("Prefab/Motion/Hammer", LevelEntity.GetCellPosition(cell), StrikeSeconds, UILayer.Normal)
        {
            OnGoAction = hammer =>
            {
                hammer.LocalScale = new Vector3(IsMirrored(cell) ? -1 : 1, 1, 1);
                hammer.Get<MotionPlayer>()!.Play("strike", times: 1);
            },
        });

    private static bool IsMirrored((int X, int Y) cell) => cell.X >= GameSettingConst.LevelSize / 2;
}
