namespace Quillmoor;

/// <summary>The tasks that are shown. A claimed task is replaced by the next one of its kind.</summary>
public sealed class TaskAchievementConfigModel : BaseModel
{
    private readonly OrderedDictionary<TaskGroup, List<TaskVO>> shownTasks = [];

    public IReadOnlyList<TaskGroup> Groups => shownTasks.Keys;

    public IReadOnlyList<TaskVO> GetTasks(TaskGroup group) => shownTasks[group];

    public void Rebuild()
    {
        shownTasks.Clear();
        foreach (var task in TaskVOModel.Instance.GetVOList().Where(static task => task.IsOffered()).OrderBy(static task => task.isAchieve))
        {
            var group = task.isAchieve ? TaskGroup.Achievement : TaskGroup.Daily;
            if (!shownTasks.TryGetValue(group, out var tasks))
                shownTasks[group] = tasks = [];
            if (!tasks.Exists(shown => shown.taskKey == task.taskKey))
                tasks.Add(task);
        }
        CtrlDispatcher.Dispatch(CtrlMsg.TasksChanged);
        UICtrlDispatcher.Dispatch(UICtrlMsg.TaskBadgeChanged);
    }
}

public enum TaskGroup
{
    Daily = 1,
    Achievement = 2,
}
