using Quillmoor.Engine;
using Quillmoor.Headless;
using Quillmoor.LocalServer;
using Xunit;

namespace Quillmoor.Tests;

public sealed class DoubleClickTests
{
    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    [Fact]
    public void A_double_click_runs_an_action_once_but_toggles_a_switch_twice()
    {
        var settings = ServerSettings.Load();
        settings.StartCredit = 20_000;
        using var game = new HeadlessGame(values: new Dictionary<string, string> { ["isOpenRedeem"] = "true" }, settings: settings).StartToBoard();
        TaskProgressMgr.Instance.RaiseProgress("Watch_N_videos", 1000);
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.TasksReload);
        var cases = new (Action Open, Func<UIButton> Button, Func<double> Count, double Change)[]
        {
            (Opens(UICtrlMsg.TaskAchievenmentOpen), () => FirstTask(game).Claim, static () => Player.claim_dailytasks.Values.Sum(static levels => levels.Count), 1),
            (static () => UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.RedeemOpen, RedeemPage.cash), () => game.Screen<RedeemUI>()!.Panel.Cash.Convert,
                static () => Player.Credit, -CommonUtil.Instance.GetGiftsCreditRate()),
            (Opens(UICtrlMsg.NewMakeup_InviteOpen), () => game.Screen<NewMakeup_InviteUI>()!.Panel.Share, static () => Player.life.GetValueOrDefault("Have_N_share"), 1),
            (Opens(UICtrlMsg.SettingOpen), () => game.Screen<SettingUI>()!.Panel.Agreement, () => game.Host.OpenedAddresses.Count, 1),
            (Opens(UICtrlMsg.SettingOpen), () => game.Screen<SettingUI>()!.Panel.Language.Toggle,
                () => game.Screen<SettingUI>()!.Panel.Language.ListPage.SelectedIndex, 1),
            (Opens(UICtrlMsg.PauseOpen), () => game.Screen<PauseUI>()!.Panel.Sound, static () => AudioMgr.Instance.IsOpenEffect ? 1 : 0, 0),
        };
        var changes = cases.Select(row =>
        {
            row.Open();
            game.Advance(1);
            var (button, before) = (row.Button(), row.Count());
            game.DoubleClick(button);
            game.Advance(4);
            var change = row.Count() - before;
            UIMgr.Instance.GetUIAround(button)!.RequestClose();
            game.Advance(1);
            return change;
        }).ToList();
        Assert.Equal(cases.Select(static row => row.Change), changes);
    }

    private static Action Opens(Msg screen) => () => UICtrlDispatcher.Instance.Dispatch(screen);

    private static CS601_taskAchievements.com_taskItem FirstTask(HeadlessGame game) => (CS601_taskAchievements.com_taskItem)
        ((CS601_taskAchievements.com_taskTree)game.Screen<TaskAchievenmentUI>()!.Panel.Groups.GetRow(0)!).Tasks.GetRow(0)!;
}
