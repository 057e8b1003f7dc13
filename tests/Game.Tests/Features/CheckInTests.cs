using Quillmoor.Headless;
using Xunit;
using static Quillmoor.CS604_checkIn;

namespace Quillmoor.Tests;

public sealed class CheckInTests
{
    private static readonly DateTimeOffset FirstDay = new(2030, 5, 1, 12, 0, 0, TimeSpan.Zero);

    private static int Credit => PlayerDataMgr.Instance.Credit;

    [Fact]
    public void Each_day_pays_once_despite_a_lost_connection_and_some_days_require_a_video()
    {
        string home;
        int start;
        using (var game = Start(true))
        {
            (home, start) = (game.Home, Credit);
            Open(game);
            Assert.Equal(("0/30", "ready", "interstitial"), State(game));
            game.Click(Panel(game).Bottom.CheckIn);
            game.Advance(0.02);
            game.LoseServer();
            game.Advance(4);
            Assert.Equal((start + 400, null), (Credit, game.Screen<CheckInUI>()));
            Open(game);
            Assert.Equal(("1/30", "done", "interstitial"), State(game));
        }

        using var nextDay = Start(true, home, days: 1);
        CheckInVOModel.Instance.GetVO(2)!.video = 1;
        Open(nextDay);
        Assert.Equal(("1/30", "ready", "video"), State(nextDay));
        nextDay.Click(Panel(nextDay).Bottom.CheckIn);
        nextDay.Advance(10);
        Assert.Equal((start + 800, null), (Credit, nextDay.Screen<CheckInUI>()));
        Assert.Empty(nextDay.Errors);
    }

    [Fact]
    public void A_check_in_that_is_reopened_before_the_answer_counts_its_reward_once()
    {
        using var game = Start(true);
        Open(game);
        game.Click(Panel(game).Bottom.CheckIn);
        Assert.True(game.Host.AdvanceUntil(static () => Payments.Instance.Open.Count > 0, 3));
        game.Advance(1 / 60.0);
        game.SetServerReachable(false);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.CheckInClose);
        game.Advance(1);
        Open(game);
        game.SetServerReachable(true);
        Assert.Equal(1400, game.FindHighest(Panel(game).Credits.Amount, 20));
    }

    [Theory]
    [InlineData(0, 0, 0, 400, "ready")]
    [InlineData(3, 5000, 4, 400, "done")]
    [InlineData(29, 0, 29, 2000, "ready")]
    [InlineData(29, 10, 30, 0, "over")]
    [InlineData(30, 0, 30, 0, "over")]
    public void The_check_in_ends_with_its_last_day(int day, int wait, int shown, int reward, string state)
    {
        using var game = Start(true);
        Open(game);
        ModuleMgr.Instance.GetModel<InfoModel>().info.basic!.daily_check_in = new() { day = day, next_time = wait };
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.InfoUpdated);
        Assert.Equal((shown, reward), (CheckInUtil.Instance.GetShownDays(), CheckInUtil.Instance.GetTodayReward()));
        Assert.Equal(state, Panel(game).Bottom.StatePage.SelectedPage);
    }

    [Fact]
    public void A_disabled_check_in_neither_opens_nor_delays_the_start()
    {
        using var game = Start(false);
        Open(game);
        Assert.Null(game.Screen<CheckInUI>());
    }

    private static com_checkIn Panel(HeadlessGame game) => game.Screen<CheckInUI>()!.Panel;

    private static (string Count, string State, string Way) State(HeadlessGame game) =>
        (Panel(game).Count.Text, Panel(game).Bottom.StatePage.SelectedPage, Panel(game).Bottom.CheckIn.WayPage.SelectedPage);

    private static void Open(HeadlessGame game)
    {
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.CheckInOpen);
        game.Advance(1);
    }

    /// <summary>Starts the game and checks that the check-in is one of the first popups, if it is on.</summary>
    private static HeadlessGame Start(bool isOn, string? home = null, int days = 0)
    {
        var game = new HeadlessGame(home, start: FirstDay.AddDays(days), values: new Dictionary<string, string> { ["isOpenCheckIn"] = isOn.ToString() });
        game.StartToLobby();
        var hasOpened = false;
        new BotPlayer(game) { TakesOffers = false }.PlayUntil(() =>
        {
            hasOpened |= game.Screen<CheckInUI>() != null;
            return BotPlayer.CanTap;
        });
        Assert.Equal(isOn, hasOpened);
        return game;
    }
}
