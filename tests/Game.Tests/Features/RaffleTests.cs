using Quillmoor.Headless;
using Quillmoor.LocalServer;
using Xunit;
using Package = Quillmoor.C504_raffle.com_ticketAndDiamond;

namespace Quillmoor.Tests;

public sealed class RaffleTests
{
    private const int FirstPrize = 0;
    private const int SecondPrize = 1;

    [Fact]
    public void Tickets_are_free_or_cost_credits_and_the_prize_is_paid_once()
    {
        using var game = new HeadlessGame(settings: SureToWin(SecondPrize)).StartToBoard();
        game.Click(game.Screen<MainUI>()!.Panel.Raffle);
        game.Advance(0.5);
        var panel = game.Screen<RaffleUI>()!.Panel;
        Assert.Equal(("", false), (panel.Tickets.Text, panel.Pending.Visible));
        game.Click(game.Screen<RaffleRulesUI>()!.Panel.Close);
        game.Advance(1);
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.RaffleRequestState);
        Assert.Equal("A gift for you!", game.Screen<RaffleRewardPopUI>()!.Panel.Heading.Text);
        game.Click(game.Screen<RaffleRewardPopUI>()!.Panel.Claim);
        game.Advance(1);
        Assert.Equal(("1", null), (panel.Tickets.Text, game.Screen<RaffleRewardPopUI>()));

        game.DoubleClick(Shop(panel, 0).Buy);
        game.Advance(1);
        Assert.Equal(("2", 1000), (panel.Tickets.Text, PlayerDataMgr.Instance.Credit));
        game.DoubleClick(Shop(panel, 1).Buy);
        game.Advance(1);
        Assert.Equal(("32", "500", 500), (panel.Tickets.Text, panel.Credits.Amount.Text, PlayerDataMgr.Instance.Credit));
        game.Click(Shop(panel, 2).Buy);
        game.Advance(1);
        Assert.Equal(500, PlayerDataMgr.Instance.Credit);
        var toast = game.Screen<TipsUI>()!.Panel.Content;
        Assert.InRange(toast.Y, panel.Winner.Y + panel.Winner.Height, panel.Prizes.Y - toast.Height);

        Assert.True(game.Host.AdvanceUntil(() => panel.Pending.DrawPage.SelectedPage == "set", 120));
        Assert.False(Shop(panel, 0).Buy.Enabled);
        var drawBefore = panel.DrawNumber.Text;
        game.Click(panel.Winners);
        Assert.False(game.Host.AdvanceUntil(() => panel.Winner.ResultPage.SelectedPage == "lost", 60));
        Assert.Null(game.Screen<RaffleRewardPopUI>());
        game.Click(game.Screen<LotteryRankUI>()!.Panel.Close);
        Assert.True(game.Host.AdvanceUntil(() => game.Screen<RaffleRewardPopUI>() != null, 120));
        game.Advance(1);
        var prize = game.Screen<RaffleRewardPopUI>()!.Panel;
        Assert.Equal(("You won!", "second", "3000"), (prize.Heading.Text, prize.Content.PrizePage.SelectedPage, prize.Content.Amount.Text));
        game.Click(prize.Claim);
        game.Advance(30);
        Assert.Null(game.Screen<RaffleRewardPopUI>());
        Assert.Equal(("3500", "0"), (panel.Credits.Amount.Text, panel.Tickets.Text));
        Assert.NotEqual(drawBefore, panel.DrawNumber.Text);
        Assert.Equal("none", panel.Winner.ResultPage.SelectedPage);
    }

    [Fact]
    public void A_cash_prize_is_shown_like_the_balance()
    {
        using var game = new HeadlessGame(language: "de_DE", settings: SureToWin(FirstPrize)).StartToBoard();
        OpenRaffle(game);
        Assert.True(game.Host.AdvanceUntil(() => game.Screen<RaffleRewardPopUI>() is { Panel.Content.Amount.Text: "EUR 45.00" }, 300));
        game.Click(game.Screen<RaffleRewardPopUI>()!.Panel.Claim);
        game.Advance(1);
        Assert.True(GameFlags.Instance.IsRewardAnimPlaying);
        game.Advance(3);
        Assert.Equal("EUR 45.00", game.Screen<MoneyUI>()!.Panel.Cash.Amount.Text);
    }

    [Theory]
    [InlineData(FirstPrize, 50)]
    [InlineData(SecondPrize, 4000)]
    public void A_prize_whose_answer_is_lost_is_counted_once(int prize, int balance)
    {
        using var game = new HeadlessGame(settings: SureToWin(prize)).StartToBoard();
        var credits = OpenRaffle(game).Credits.Amount;
        Assert.True(game.Host.AdvanceUntil(() => game.Screen<RaffleRewardPopUI>() != null, 300));
        game.Advance(1);
        game.Click(game.Screen<RaffleRewardPopUI>()!.Panel.Claim);
        game.Advance(1 / 60.0);
        Assert.True(RaffleCtrl.IsClaiming);
        game.LoseServer();
        Assert.Equal(balance, game.FindHighest(prize == FirstPrize ? game.Screen<MoneyUI>()!.Panel.Cash.Amount : credits, 4));
    }

    [Fact]
    public void Tickets_bought_just_before_a_lost_connection_appear_after_the_next_login()
    {
        using var game = new HeadlessGame(settings: SureToWin(SecondPrize)).StartToBoard();
        var panel = OpenRaffle(game);
        game.Click(Shop(panel, 1).Buy);
        Assert.True(game.Host.AdvanceUntil(static () => ModuleMgr.Instance.GetModel<RaffleModel>().IsOutdated, 1));
        game.LoseServer();
        game.Advance(0.5);
        Assert.Equal(("31", 500), (panel.Tickets.Text, PlayerDataMgr.Instance.Credit));
    }

    [Fact]
    public void The_raffle_shows_the_real_odds_and_prices()
    {
        var settings = SureToWin(FirstPrize);
        settings.StartCredit = 285;
        settings.Raffle = settings.Raffle with { Pool = 4000 };
        foreach (var (place, chance) in new[] { 0.5, 0.2, 0.1 }.Index())
            settings.Conf["reward"]![place]!["probability"] = chance;
        using var game = new HeadlessGame(settings: settings).StartToBoard();
        var panel = OpenRaffle(game);
        Assert.Equal(["10.00%", "50.00%", "4.00%"], Enumerable.Range(0, 3).Select(row => ((C504_raffle.com_lotteyAwardsChance)panel.Prizes.GetRow(row)!).Odds.Text));
        game.Click(Shop(panel, 0).Buy);
        game.Advance(60);
        for (var i = 0; i < 3; i++)
        {
            var (price, before) = (Shop(panel, 0).Buy.Price.Text, PlayerDataMgr.Instance.Credit);
            game.Click(Shop(panel, 0).Buy);
            game.Advance(1);
            Assert.Equal(price, $"{before - PlayerDataMgr.Instance.Credit}");
        }
        Assert.Equal(0, PlayerDataMgr.Instance.Credit);
    }

    [Fact]
    public void A_lost_draw_is_shown_until_the_next_one_ends_also_after_a_restart()
    {
        var settings = SureToWin(wanted: -1);
        using var first = new HeadlessGame(settings: settings).StartToBoard();
        OpenRaffle(first);
        first.Dispose();

        using var game = new HeadlessGame(first.Home, settings: settings, start: first.Host.UtcNow.AddMinutes(10)).StartToBoard();
        game.Click(game.Screen<MainUI>()!.Panel.Raffle);
        game.Advance(1);
        var winner = game.Screen<RaffleUI>()!.Panel.Winner;
        Assert.True(game.Host.AdvanceUntil(() => winner.ResultPage.SelectedPage == "lost", 120));
        Assert.Equal($"Not this time. {winner.Nick.Text} won.", winner.Result.Text);
        Assert.False(game.Host.AdvanceUntil(() => winner.ResultPage.SelectedPage == "none", 60));
        Assert.True(game.Host.AdvanceUntil(() => winner.ResultPage.SelectedPage == "none", 120));
    }

    /// <summary>Opens the raffle without its rules and claims the free ticket.</summary>
    private static C504_raffle.com_raffle OpenRaffle(HeadlessGame game)
    {
        PlayerDataMgr.Instance.raffleGuide_Game = true;
        game.Click(game.Screen<MainUI>()!.Panel.Raffle);
        game.Advance(2);
        game.Click(game.Screen<RaffleRewardPopUI>()!.Panel.Claim);
        game.Advance(2);
        return game.Screen<RaffleUI>()!.Panel;
    }

    private static Package Shop(C504_raffle.com_raffle panel, int index) => (Package)panel.Shop.GetRow(index)!;

    private static ServerSettings SureToWin(int wanted)
    {
        var settings = ServerSettings.Load();
        settings.StartCredit = 1000;
        settings.Raffle = settings.Raffle with { Pool = 40, Countdown = 30 };
        foreach (var (place, prize) in settings.Conf["reward"]!.AsArray().Index())
            prize!["probability"] = place == wanted ? 1 : 0;
        return settings;
    }
}
