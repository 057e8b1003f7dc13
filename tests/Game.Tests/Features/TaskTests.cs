using Quillmoor.Headless;
using Xunit;
using static Quillmoor.CS601_taskAchievements;

namespace Quillmoor.Tests;

public sealed class TaskTests
{
    [Fact]
    public void A_finished_task_is_first_in_the_list_pays_once_and_is_replaced_by_the_next()
    {
        using var game = new HeadlessGame().StartToBoard();
        PlayerDataMgr.Instance.life.Clear();
        for (var video = 0; video < 3; video++)
            RewardUtil.WatchVideo(static _ => { });
        game.Advance(1);
        Assert.True(game.Screen<MainUI>()!.Panel.Tasks.Dot.Visible);
        game.Click(game.Screen<MainUI>()!.Panel.Tasks);
        game.Advance(0.5);
        var before = PlayerDataMgr.Instance.Credit;
        var reward = TaskVOModel.Instance.GetVO(1)!.reward;
        Assert.Equal(("Watch videos: 3", "3/3"), (First(game).Task.Text, First(game).Count.Text));
        game.Click(First(game).Claim);
        var shown = new List<int>();
        game.Host.AdvanceUntil(() =>
        {
            shown.Add(int.Parse(game.Screen<TaskAchievenmentUI>()!.Panel.Credits.Amount.Text));
            return false;
        }, 4);
        Assert.Equal(before + reward, PlayerDataMgr.Instance.Credit);
        Assert.Equal(shown.Order(), shown);
        Assert.Equal((before, before + reward), (shown[0], shown[^1]));
        Assert.False(game.Screen<MainUI>()!.Panel.Tasks.Dot.Visible);
        Assert.Equal("3/8", Rows(game).Single(static row => row.Task.Text == "Watch videos: 8").Count.Text);
    }

    /// <summary>A new day deletes the claims of the last one. The server must receive them before.</summary>
    [Fact]
    public void A_task_claimed_offline_is_paid_on_the_next_day()
    {
        using var game = new HeadlessGame(start: new(2030, 5, 1, 23, 59, 0, TimeSpan.Zero)).StartToLobby();
        var task = TaskVOModel.Instance.GetVOList().First(static task => !task.isAchieve && (RewardKind)task.rewardType != RewardKind.cash);
        TaskProgressMgr.Instance.AddProgress(task.taskKey, task.value);
        game.Advance(30);
        game.SetServerReachable(false);
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.ClaimTask, task);
        game.LoseServer(60);
        game.Advance(15);
        Assert.Equal((game.Server.Settings.StartCredit + task.reward, "20300502", false), (PlayerDataMgr.Instance.Credit, PlayerDataMgr.Instance.date, task.IsClaim()));
        Assert.Contains(task, ModuleMgr.Instance.GetModel<TaskAchievementConfigModel>().GetTasks(TaskGroup.Daily));
    }

    private static com_taskItem First(HeadlessGame game) => Rows(game).First();

    private static IEnumerable<com_taskItem> Rows(HeadlessGame game) =>
        ((com_taskTree)game.Screen<TaskAchievenmentUI>()!.Panel.Groups.GetRow(0)!).Tasks.Children.Cast<com_taskItem>();
}
