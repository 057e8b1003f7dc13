using Quillmoor.Engine;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class PlayerDataTests : IDisposable
{
    private static readonly DateTimeOffset Evening = new(2026, 6, 1, 20, 0, 0, TimeSpan.Zero);

    private readonly HeadlessHost host = TestGame.CreateRun();

    public PlayerDataTests()
    {
        Game.Start(host.Run);
        ConfigMgr.Instance.StartClientConfig();
    }

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_changed_field_dispatches_its_old_and_new_value_then_its_key()
    {
        var heard = new List<string>();
        ValueChangeDispatcher<float>.Instance.AddListener("Preferences_diamond", change => heard.Add($"{change.OldValue} {change.NewValue}"));
        DataDispatcher.Instance.AddListener("Preferences_diamond", () => heard.Add($"best {Player.historyDiamond}"));

        Player.diamond = 0;
        Player.diamond = 12.5f;

        Assert.Equal(["0 12.5", "best 12.5"], heard);
    }

    [Theory]
    [InlineData("20260601", 3, 0, "20260601", 2, "")]
    [InlineData("20260531", 3, 0, "20260601", 1, "NewDay")]
    [InlineData("20260602", 3, 0, "20260602", 2, "")]
    [InlineData("20270601", 3, 0, "20260601", 2, "")]
    [InlineData("20260601", 4, 9, "20260602", 1, "LoginDaysChanged NewDay NewLoginDay")]
    public void A_day_begins_at_the_players_midnight(string lastDate, int loginDays, int zone, string date, int startsToday, string news)
    {
        host.Zone = TimeZoneInfo.CreateCustomTimeZone("player", TimeSpan.FromHours(zone), null, null);
        var heard = new List<string>();
        Listen(CtrlMsg.LoginDaysChanged, "LoginDaysChanged");
        Listen(CtrlMsg.NewDay, "NewDay");
        Listen(CtrlMsg.NewLoginDay, "NewLoginDay");

        LogIn(new() { login_days = loginDays, preferences = new() { date = lastDate, lastLoginDays = 3, loginGameTodayTimes = 1, daily = { ["Watch_N_videos"] = 2 } } });
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.MainSceneStart);

        Assert.Equal((date, startsToday), (Player.date, Player.loginGameTodayTimes));
        Assert.Equal(news, string.Join(' ', heard));
        Assert.Equal(startsToday > 1, Player.daily.ContainsKey("Watch_N_videos"));

        void Listen(Msg msg, string name) => CtrlDispatcher.Instance.AddListener(msg, () => heard.Add(name));
    }

    [Fact]
    public void Popups_of_the_start_open_one_after_the_other_and_disabled_ones_are_skipped()
    {
        var heard = new List<Msg>();
        foreach (var popup in new[] { CtrlMsg.PopupCheckIn, CtrlMsg.PopupRaffle })
            CtrlDispatcher.Instance.AddListener(popup, () => heard.Add(popup));
        ModuleMgr.Instance.GetModel<InfoModel>().info.basic = new() { gifts_switch = true, daily_check_in = new() { day = 3 } };
        LogIn(new() { preferences = new() { date = "20260601", loginGameTodayTimes = 1, offline_timestamp = 1 } });

        CtrlDispatcher.Instance.Dispatch(CtrlMsg.MainSceneStart);
        Assert.Equal([CtrlMsg.PopupCheckIn], heard);

        CtrlDispatcher.Instance.Dispatch(CtrlMsg.ContinuePopups);
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.ContinuePopups);
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.ContinuePopups);
        Assert.Equal([CtrlMsg.PopupCheckIn, CtrlMsg.PopupRaffle], heard);
    }

    [Fact]
    public void Tasks_count_progress_keep_their_first_claim_and_are_translated()
    {
        var task = TaskVOModel.Instance.GetVOList()[0];
        TaskProgressMgr.Instance.AddProgress(task.taskKey, 2);
        TaskProgressMgr.Instance.RaiseProgress(task.taskKey, 1);
        Assert.Equal((2, false, false), (task.GetRecord(), task.IsFinish(), TaskProgressMgr.HasFinishedTask()));

        TaskProgressMgr.Instance.AddProgress(task.taskKey, 1);
        Assert.True(task.IsFinish() && TaskProgressMgr.HasFinishedTask());

        TaskProgressMgr.Instance.ClaimDaily(task.taskKey, task.value, task.GetTaskRewardData());
        TaskProgressMgr.Instance.ClaimDaily(task.taskKey, task.value, new TaskReward(2, 999999));
        Assert.True(task.IsClaim());
        Assert.Equal(task.reward, Player.claim_dailytasks[task.taskKey]["3"].get);

        AppConst.Instance.SwitchLanguage = "de";
        Assert.Equal("Videos ansehen: 3", task.GetName());
    }

    private static void LogIn(S2C_reg_login_data login)
    {
        login.now = Evening.ToUnixTimeSeconds();
        ModuleMgr.Instance.GetModel<LoginModel>().data = login;
        Player.LoadFromLogin();
    }
}
