using Quillmoor.Engine;
using Quillmoor.Headless;
using Quillmoor.Protocol;
using Xunit;
using static Quillmoor.NM_makeupProcedure;

namespace Quillmoor.Tests;

public sealed class ExchangeFlowTests
{
    private const string Account = "me@play.example";
    private static readonly DateTimeOffset FirstDay = new(2030, 5, 1, 12, 0, 0, TimeSpan.Zero);

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    [Fact]
    public void A_first_card_that_is_full_before_it_opens_is_shown_full_and_its_form_opens_in_front()
    {
        using var game = new HeadlessGame().StartToLobby();
        RewardUtil.GiveCash(ExchangeCommonVOStatic.FrontValue);
        game.Advance(4);
        Assert.NotNull(game.Screen<SignUI>());
        new BotPlayer(game) { TakesOffers = false }.PlayUntil(() => game.Screen<ExchangeConfirm_oldUI>() != null || game.Screen<ExchangeCondition_oldUI>() != null);
        var card = game.Screen<ExchangeConfirm_oldUI>()!;

        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.ExchangeAccount_oldOpen);
        UIMgr.Instance.SetUILayerAddTop(card.Panel, UILayer.Top);
        game.Click(card.Panel.Cash);
        Assert.True(game.Screen<ExchangeAccount_oldUI>()!.GetSortIndex() > card.GetSortIndex());
    }

    [Fact]
    public void A_card_that_is_full_while_the_player_types_opens_behind_the_form()
    {
        using var game = new HeadlessGame(start: FirstDay).StartToBoard();
        game.Click(game.Screen<MoneyUI>()!.Panel.Cash);
        game.Advance(0.5);
        game.Click(game.Screen<ExchangeCondition_oldUI>()!.Panel.Account);
        game.Advance(0.5);
        RewardUtil.AddCash(ExchangeCommonVOStatic.FrontValue);
        game.Advance(3);
        var form = game.Screen<ExchangeAccount_oldUI>()!;
        Assert.True(form.GetSortIndex() > game.Screen<ExchangeConfirm_oldUI>()!.GetSortIndex());
        form.Panel.Account.Text = form.Panel.AccountAgain.Text = Account;
        game.Click(form.Panel.Confirm);
        Assert.Equal(Account, Player.account_old);
        Assert.False(Player.isEnd_old);
    }

    [Fact]
    public void Diamonds_buy_a_card_once_and_the_order_is_kept_after_a_restart()
    {
        string home;
        using (var game = new HeadlessGame().StartToBoard())
        {
            home = game.Home;
            Player.diamond = 5001;
            game.Click(game.Screen<MoneyUI>()!.Panel.Diamonds);
            game.Advance(0.5);
            var offers = game.Screen<Exchange_DiamondUI>()!.Panel.Offers;
            game.Click(((NM_diamondExchange.com_card)offers.GetRow(1)!).Redeem);
            Assert.Null(game.Screen<ExchangeEmail_CommonUI>());
            game.Click(((NM_diamondExchange.com_card)offers.GetRow(0)!).Redeem);
            game.Advance(0.5);
            Enter(game, Account, "other");
            game.Advance(3);
            Assert.Equal(5001, Player.diamond);
            Player.diamond = 1;
            Enter(game, Account, Account);
            game.Advance(3);
            Assert.Equal(1, Player.diamond);
            Player.diamond = 5001;
            Enter(game, Account, Account);
            game.Click(Form(game).Confirm);
            game.Advance(3);
            Assert.NotNull(game.Screen<ExchangeGift_DiamondUI>());
            Assert.Equal(("1.00", 1), (game.Screen<MoneyUI>()!.Panel.Diamonds.Amount.Text, Player.record_Diamonds.Count));
        }

        using var again = new HeadlessGame(home).StartToBoard();
        Assert.Equal((1, 5), (Player.diamond, Player.record_Diamonds.Single().value));
        Assert.Equal([5], Player.exchangeRecord_Common.Select(static record => record.amount));
        Player.record_Diamonds.Add(new ExchangeRecord_Diamond { cardType = CardType_Common.Amazon, value = 20 });
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.ExchangeOrder_DiamondOpen);
        var orders = again.Screen<ExchangeOrder_DiamondUI>()!.Panel.Orders;
        Assert.Equal(["Amazon", "PayPal"], [((NM_diamondExchange.com_strip)orders.GetRow(0)!).Card.Text, ((NM_diamondExchange.com_strip)orders.GetRow(1)!).Card.Text]);
    }

    [Fact]
    public void Cash_buys_a_card_once_and_the_card_then_waits_for_videos()
    {
        using var game = new HeadlessGame(start: FirstDay).StartToBoard();
        Player.isEnd_old = true;
        RewardUtil.AddCash(25);
        game.Advance(1);
        Assert.True(game.Screen<MoneyUI>()!.Panel.Cash.Dot.Visible);
        game.Click(game.Screen<MoneyUI>()!.Panel.Cash);
        game.Advance(0.5);
        var cards = game.Screen<ExchangeMain_VellUI>()!.Panel.Cards;
        Assert.Equal(2, cards.ItemCount);
        game.Click(Card(cards, 0).Redeem);
        game.Advance(0.5);
        Enter(game, Account, Account);
        game.Advance(4);
        Assert.Equal((5, 3), (Player.PPCoin, cards.ItemCount));
        Assert.Equal((1, 50), (Exchange_VellCtrl.GetWaitingCount(), Exchange_VellCtrl.GetCheapestIdleCost()));
        Assert.Equal((20, Account, true), (Player.exchangeRecord_Common.Single().amount, Player.exchangeRecord_Common.Single().email, ExchangeRedDotWatcher.HasRedDot));
        game.Click(Card(cards, 1).Redeem);
        Assert.Equal("Collect another USD 45.00 to exchange for cash cards!", game.Screen<TipsUI>()!.Panel.Content.Tip.Text);
        ExchangeUtil.GetCommonModel().Country = Country_Common.Britain;
        Assert.Equal(20, Player.card_VellDic[1].Price);
        Assert.Equal(("watchFirst", "back"), (Card(cards, 0).StepPage.SelectedPage, Card(cards, 0).SidePage.SelectedPage));
        for (var video = 0; video < 5; video++)
        {
            RewardUtil.WatchVideo(static _ => { });
            game.Advance(1);
        }
        Assert.Equal("waitFirst", Card(cards, 0).StepPage.SelectedPage);
        Player.card_VellDic[1].SetStatusTime(ExchangeUtil.GetNowSeconds() - 86400);
        game.Advance(2);
        Assert.Equal("queue", Card(cards, 0).StepPage.SelectedPage);
    }

    [Fact]
    public void The_first_card_uses_the_collected_cash_when_its_time_is_over()
    {
        using var game = new HeadlessGame(start: FirstDay).StartToBoard();
        RewardUtil.AddCash(3);
        game.Advance(1);
        Player.beginTime_old -= ExchangeCommonVOStatic.FrontTime;
        game.Advance(2);
        game.Click(game.Screen<MoneyUI>()!.Panel.Cash);
        game.Advance(0.5);
        var panel = game.Screen<ExchangeConfirm_oldUI>()!.Panel;
        game.Click(panel.Cash);
        game.Advance(0.5);
        var form = game.Screen<ExchangeAccount_oldUI>()!.Panel;
        form.Account.Text = form.AccountAgain.Text = Account;
        game.Click(form.Confirm);
        game.Advance(0.5);
        game.Click(game.Screen<ExchangeAccountTips_oldUI>()!.Panel.Close);
        game.Advance(0.5);
        game.Click(panel.Cash);
        game.Click(panel.Cash);
        game.Advance(4);
        Assert.Equal((0, 1, true), (Player.PPCoin, Player.cardData_old.status, Player.isEnd_old));
        Assert.Equal((3, Account), Assert.Single(Player.exchangeRecord_Common.Select(static record => (record.amount, record.email))));
        game.Click(panel.Next);
        game.Advance(1);
        Assert.Equal("back", Card(game.Screen<ExchangeMain_VellUI>()!.Panel.Cards, 0).SidePage.SelectedPage);
    }

    [Fact]
    public void A_finished_exchange_is_recorded_and_its_state_depends_on_its_age()
    {
        using var game = new HeadlessGame(start: FirstDay).StartToBoard();
        Exchange_CommonCtrl.DispatchFinishEvt(new ExchangeData_Common { cardType = CardType_Common.PayPal, amount = 37.46f, email = Account });
        var record = Player.exchangeRecord_Common.Single();
        var begin = record.exchangeTime;
        Assert.Equal("", ExchangeRecord_CommonModel.GetState(ExchangeRecord_CommonModel.GetStatus(begin)).Text);
        var button = game.Screen<MainUI>()!.Panel.Records;
        Assert.True(button.Dot.Visible);
        game.Click(button);
        game.Advance(2);
        var row = (NM_orderRecord.com_cardStatus)game.Screen<ExchangeRecord_CommonUI>()!.Panel.Records.GetRow(0)!;
        Assert.Equal(("me***@play.example", "USD 37.46", "Processing", false), (row.Account.Text, row.Amount.Text, row.Status.Text, button.Dot.Visible));
        foreach (var (days, state) in new[] { (1.5, "under review"), (20, "Release queue"), (30, "Successfully"), (90, "Successfully") })
        {
            record.exchangeTime = begin - (long)(days * 86400);
            game.Advance(1.5);
            Assert.Equal(state, row.Status.Text);
        }
    }

    [Theory]
    [InlineData("me@play.example", true)]
    [InlineData("me.too+more@a-b.play.example", true)]
    [InlineData("me@play", false)]
    [InlineData("me@play.example\n", false)]
    [InlineData("", false)]
    public void Email_addresses_are_recognised(string text, bool isEmail) => Assert.Equal(isEmail, ExchangeEmail_CommonUI.IsEmail(text));

    private static com_rewardEmail Form(HeadlessGame game) => (com_rewardEmail)game.Screen<ExchangeEmail_CommonUI>()!.Root!;

    private static NM_paypal.com_cashCard_language Card(UIList cards, int index) => (NM_paypal.com_cashCard_language)cards.GetRow(index)!;

    private static void Enter(HeadlessGame game, string account, string repeated)
    {
        (Form(game).Account.Text, Form(game).AccountAgain.Text) = (account, repeated);
        game.Click(Form(game).Confirm);
    }
}
