namespace Quillmoor;

/// <summary>Stores the player's best score and starts a new run after the last one.</summary>
public sealed class MainModel : BaseModel
{
    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    protected override void AddListeners()
    {
        UICtrlDispatcher.AddPriorityListener(UICtrlMsg.EnterGamePlay, ResetCurrentScore);
        UICtrlDispatcher.AddPriorityListener(UICtrlMsg.EndRun, ResetCurrentScore);
        UICtrlDispatcher.AddListener(UICtrlMsg.Game_End, OnGameEnd);
    }

    private static void ResetCurrentScore() => Player.curScore = 0;

    private static void OnGameEnd()
    {
        Player.maxScore = Math.Max(Player.maxScore, Player.curScore);
        RewardUtil.ShowBlackAnim(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.EndRun));
    }
}
