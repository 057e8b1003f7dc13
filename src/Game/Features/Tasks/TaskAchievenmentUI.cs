using static Quillmoor.CS601_taskAchievements;

namespace Quillmoor;

/// <summary>Daily tasks and achievements, finished ones first.</summary>
public sealed class TaskAchievenmentUI : BaseUI<com_taskAchievements>
{
    private CreditBar credits = null!;

    protected override void OnConfig(UIInfo info) => info.SetPopup(animated: false);

    protected override void OnCreate() => credits = new CreditBar(Panel.Credits);

    protected override void OnOpen()
    {
        ShowTasks();
        credits.Refresh();
    }

    protected override void OnLanguageChanged() => ShowTasks();

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.TasksChanged, MoveTasks);
        ModelDispatcher.AddListener(ModelMsg.CreditChanged, credits.Refresh);
    }

    public void FlyReward(TaskVO task)
    {
        if ((RewardKind)task.rewardType == RewardKind.cash)
            RewardUtil.ShowPaidCash(task.reward, from: PlayerDataMgr.Instance.Cash, Panel.Credits);
        else
            credits.Fly(task.reward, from: PlayerDataMgr.Instance.Credit);
    }

    private void ShowTasks() => Panel.Groups.ShowRows<TaskGroupItem>(Model<TaskAchievementConfigModel>().Groups);

    /// <summary>Shows the tasks again after a claim. Groups and tasks glide from their earlier to their new positions.</summary>
    private void MoveTasks()
    {
        var places = FindRows().ToDictionary(static row => row.Key, static row => row.Row.LocalToRoot(Vector2.Zero));
        ShowTasks();
        foreach (var (key, row) in FindRows())
        {
            if (places.TryGetValue(key, out var place))
                UIUtil.GlideFrom(row, place);
        }
    }

    /// <summary>Returns the rows that are shown, each group before its tasks, because tasks move with their group.</summary>
    private IEnumerable<(object Key, UIObject Row)> FindRows()
    {
        foreach (var group in Panel.Groups.Children.Cast<com_taskTree>())
        {
            yield return (group.GroupPage.SelectedIndex, group);
            foreach (var task in ((ListRows<TaskItem>)group.Tasks.Data!).Items.Where(static task => task.Row.Parent != null))
                yield return (task.Key, task.Row);
        }
    }

    private sealed class TaskGroupItem : BaseItem<com_taskTree, TaskGroup>
    {
        private const int RowHeight = 161;
        private const int TitleHeight = 70;

        public override void Refresh()
        {
            var tasks = Model<TaskAchievementConfigModel>().GetTasks(Data);
            View!.GroupPage.SelectedIndex = Data == TaskGroup.Achievement ? 1 : 0;
            View.Tasks.Height = RowHeight * tasks.Count;
            View.Height = View.Tasks.Height + TitleHeight;
            View.Tasks.ShowRows<TaskItem>(tasks.OrderByDescending(static task => task.IsFinishInt));
        }
    }

    private sealed class TaskItem : BaseItem<com_taskItem, TaskVO>
    {
        public (bool, string) Key => (Data.isAchieve, Data.taskKey);

        public UIObject Row => View!;

        /// <summary>Ignores the second click of a double click, because the row shows the next task by then.</summary>
        protected override void OnCreate() => UIUtil.OnFirstClick(View!.Claim, () => CtrlDispatcher.Dispatch(CtrlMsg.ClaimTask, Data));

        public override void Refresh()
        {
            var progress = Math.Min(Data.GetRecord(), Data.value);
            View!.Picture.Url = (RewardKind)Data.rewardType == RewardKind.cash ? "art/cash" : "art/coin";
            View.Task.SetText(Data.GetName());
            View.Reward.SetText((RewardKind)Data.rewardType == RewardKind.cash && !ExchangeUtil.IsDollarCountry
                ? ExchangeUtil.GetLocalMoneyText(Data.reward, roundOff: false)
                : "×" + Data.reward);
            View.Progress.Value = 100.0 * progress / Data.value;
            View.Count.SetText(progress + "/" + Data.value);
            View.Claim.Enabled = Data.IsFinish();
        }
    }
}

public sealed class TaskAchievenmentUICtrl() : ScreenCtrl<TaskAchievenmentUI>(UICtrlMsg.TaskAchievenmentOpen, UICtrlMsg.TaskAchievenmentClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenTaskAchievement;

    /// <summary>Runs <see cref="ShowReward"/> before the claim is recorded, so that it can recognise a task that was already claimed.</summary>
    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddPriorityListener(CtrlMsg.ClaimTask, ShowReward);
    }

    private void ShowReward(TaskVO task)
    {
        if (!task.IsClaim())
            View?.FlyReward(task);
    }
}
