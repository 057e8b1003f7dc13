namespace Quillmoor;

/// <summary>Updates the list of tasks and records claims. The server pays each claim once.</summary>
public sealed class TaskAchievementCtrl : BaseCtrl
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenTaskAchievement;

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneInit, Rebuild);
        CtrlDispatcher.AddListener(CtrlMsg.NewDay, Rebuild);
        CtrlDispatcher.AddListener(CtrlMsg.TasksReload, Rebuild);
        CtrlDispatcher.AddListener(CtrlMsg.GiftsSwitchChanged, Rebuild);
        CtrlDispatcher.AddListener(CtrlMsg.ClaimTask, Claim);
    }

    private static void Rebuild() => Model<TaskAchievementConfigModel>().Rebuild();

    private static void Claim(TaskVO task)
    {
        if (task.isAchieve)
            TaskProgressMgr.Instance.ClaimAchievement(task.taskKey, task.value, task.GetTaskRewardData());
        else
            TaskProgressMgr.Instance.ClaimDaily(task.taskKey, task.value, task.GetTaskRewardData());
        Rebuild();
        // Sends the claim to the server, which pays the reward.
        PlayerDataMgr.Instance.Commit();
    }
}
