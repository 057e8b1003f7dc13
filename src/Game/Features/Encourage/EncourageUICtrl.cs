namespace Quillmoor;

/// <summary>Selects the praise by the number of blocks that a move removes. An empty board at the end of a level earns the highest praise.</summary>
public sealed class EncourageUICtrl() : ScreenCtrl<EncourageUI>(UICtrlMsg.EnterGamePlay, UICtrlMsg.EncourageClose)
{
    private const int Fireworks = 3;

    /// <summary>Moves the praise below the bonus, which covers the upper half of the board.</summary>
    private const float BelowBonus = 220;

    protected override void AddListeners()
    {
        base.AddListeners();
        UICtrlDispatcher.AddListener(UICtrlMsg.StageClear, OnStageClear);
        UICtrlDispatcher.AddListener(UICtrlMsg.EncourageVisible, isShown => View?.SetShown(isShown));
        UICtrlDispatcher.AddListener(UICtrlMsg.PassRewardOpen, OnLevelEnd);
        GameDispatcher.AddListener(GameMsg.LevelOpening, () => View?.SetShown(false));
        GameDispatcher.AddListener(GameMsg.EliminateStart, OnEliminateStart);
    }

    private static void OnStageClear()
    {
        AudioMgr.Instance.PlayJingle(GameAudioConst.StageClear);
        CoroutineMgr.Instance.StartRoutine(EncourageUI.CoPlayFireWorksEffect(Fireworks));
    }

    private void OnLevelEnd(PassRewardData bonus)
    {
        if (bonus is { Remain: 0 })
            View?.PlayEncourage(EncourageLevel.Amazing, SoundNames.gp_ShenLi, BelowBonus);
    }

    private void OnEliminateStart(int count)
    {
        int[] steps = [QMAppCommonVOStatic.combo5, QMAppCommonVOStatic.combo10, QMAppCommonVOStatic.combo15, QMAppCommonVOStatic.combo20];
        var level = Array.FindLastIndex(steps, step => count >= step);
        if (level >= 0)
            View?.PlayEncourage((EncourageLevel)level);
    }
}
