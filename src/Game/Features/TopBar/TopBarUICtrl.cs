namespace Quillmoor;

/// <summary>Updates the top bar when the board changes, and handles clicks on the tools.</summary>
public sealed class TopBarUICtrl() : ScreenCtrl<TopBarUI>(UICtrlMsg.TopBarOpen, UICtrlMsg.TopBarClose)
{
    private const int NoProp = -1;

    /// <summary>Name and instruction of each tool. A shuffle needs none.</summary>
    private static readonly (string Title, string Description)?[] Tips =
        [("Hammer", "Choose a block to pop..."), ("Brush", "Choose a block..."), null, ("Meteor", "Destroy 5 blocks...")];

    private int activeProp = NoProp;

    /// <summary>Selects a tool, or offers a new one if the player has none left. Deselects the tool if it is already active.</summary>
    public void SelectProp(int index)
    {
        if (GamePlayWorld.Current is not { IsAtRest: true })
            return;
        var before = activeProp;
        if (before != NoProp)
            GameDispatcher.Dispatch(GameMsg.PropCancelled);
        if (index == before)
            return;
        if (QMLocalDataCtrl.Instance.PropCount[index] < 1)
            UICtrlDispatcher.Dispatch(UICtrlMsg.GetPropWindowOpen, index);
        else
            GameDispatcher.Dispatch(GameMsg.PropSelected, index);
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        UICtrlDispatcher.AddListener(UICtrlMsg.RefreshScore, OnRefresh);
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, OpenUI);
        GameDispatcher.AddListener(GameMsg.PropSelected, OnPropSelected);
        GameDispatcher.AddListener(GameMsg.CellChosen, OnCellChosen);
        GameDispatcher.AddListener(GameMsg.PropCancelled, OnPropEnded);
        GameDispatcher.AddListener(GameMsg.PropUsed, OnPropEnded);
        GameDispatcher.AddListener(GameMsg.EliminateStart, OnEliminateStart);
        GameDispatcher.AddListener(GameMsg.BlockScoreShow, info => ShowScore(info, View == null ? null : View.PlayEliminateEachTextUi));
        GameDispatcher.AddListener(GameMsg.GroupScoreShow, info => ShowScore(info, View == null ? null : View.PlayEliminateFinalEachTextUi));
        GameDispatcher.AddListener(GameMsg.LevelOpening, OnLevelOpening);
        UICtrlDispatcher.AddListener(UICtrlMsg.StageClear, () => View?.ShowGoalReached());
    }

    private static void ShowScore(BlockScoreInfo info, Action<Vector2, int, SKColor>? show) =>
        show?.Invoke(CameraMgr.Instance.WorldToUIRoot(LevelEntity.GetCellPosition(info.Cell)), info.Score, GameSettingConst.BlockColors[info.Color]);

    private void OnRefresh(bool animated) => View?.Refresh(animated);

    private void OnPropSelected(int index)
    {
        activeProp = index;
        if (View != null && GamePlayWorld.Current is { } world)
        {
            world.PropSystem.MeteorPos = CameraMgr.Instance.UIRootToWorld(View.MeteorMark);
            LogUtil.Log("meteor pos " + world.PropSystem.MeteorPos);
        }
        if (Tips.ElementAtOrDefault(activeProp) is not { } tip)
            return;
        View?.ShowPropTip(tip.Title, tip.Description);
        View?.PulsePropButton(activeProp);
    }

    private void OnCellChosen()
    {
        if (activeProp == PropSystem.Brush)
            View?.ShowPropTip("Brush", "Choose a color you want...");
    }

    private void OnPropEnded()
    {
        View?.HidePropTip();
        View?.StopPropPulse();
        activeProp = NoProp;
    }

    private void OnEliminateStart() => View?.SetScoreTextWithAnim(ScoreSystem.CurrentScore);

    private void OnLevelOpening() => View?.PlayHintTargetTra();
}
