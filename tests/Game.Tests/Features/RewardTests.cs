using System.Globalization;
using Quillmoor.Engine;
using Quillmoor.Headless;
using Xunit;

namespace Quillmoor.Tests;

public sealed class RewardTests
{
    [Fact]
    public void Overlapping_reward_animations_end_at_the_right_balance_and_pay_once()
    {
        using var game = new HeadlessGame().StartToLobby();
        var player = PlayerDataMgr.Instance;
        var money = game.Screen<MoneyUI>()!;
        RewardUtil.ShowDiamondAnim(() => player.diamond += 5, 5);
        game.Advance(0.1);
        RewardUtil.ShowDiamondAnim(() => player.diamond += 20, 20);
        var shown = 0.0;
        game.Host.AdvanceUntil(IsLess, 4);
        Assert.Equal(25, shown);
        Assert.Equal((25, "25.00"), (player.diamond, money.Panel.Diamonds.Amount.Text));
        Assert.Same(money.Panel, money.Panel.Diamonds.Parent);

        var calls = 0;
        CtrlDispatcher.Instance.AddListener(CtrlMsg.RewardAnimEnded, () => calls += 100);
        CommonUtil.Instance.ShowRewardTransition(RewardKind.diamond, 25, 30, () => calls++);
        game.Advance(0.1);
        CommonUtil.Instance.ShowRewardTransition(RewardKind.diamond, 30, 40, () => calls++);
        player.diamond = 40;
        Assert.Equal("25.00", money.Panel.Diamonds.Amount.Text);
        game.Advance(4);
        Assert.Equal((102, "40.00"), (calls, money.Panel.Diamonds.Amount.Text));
        Assert.Equal(UILayer.Top, money.GetLayerFromParent());
        Assert.DoesNotContain(UIMgr.Instance.OpenUIs, static ui => ui.Layer == UILayer.Animation);

        bool IsLess()
        {
            var before = shown;
            shown = double.Parse(money.Panel.Diamonds.Amount.Text, CultureInfo.InvariantCulture);
            return shown < before;
        }
    }

    [Theory]
    [InlineData(25, 30)]
    [InlineData(0, 5)]
    public void A_reward_that_the_balance_already_contains_is_counted_once(int from, int to)
    {
        using var game = new HeadlessGame().StartToLobby();
        var balance = game.Screen<MoneyUI>()!.Panel.Diamonds.Amount;
        PlayerDataMgr.Instance.diamond = to;
        game.Advance(1);
        CommonUtil.Instance.ShowRewardTransition(RewardKind.diamond, from, to);
        Assert.Equal($"{from}.00", balance.Text);
        Assert.Equal((to, $"{to}.00"), (game.FindHighest(balance, 4), balance.Text));
    }

    [Fact]
    public void Shown_cash_stays_on_the_balance_while_the_server_has_not_paid_it()
    {
        using var game = new HeadlessGame().StartToLobby();
        var balance = game.Screen<MoneyUI>()!.Panel.Cash.Amount;
        RewardUtil.ShowPaidCash(2, from: 0, inItsPlace: null);
        RewardUtil.GiveCash(5);
        game.Advance(4);
        Assert.Equal("USD 7.00", balance.Text);
        game.SetServerReachable(false);
        game.Advance(60);
        Assert.Equal("USD 7.00", balance.Text);
        game.SetServerReachable(true);
        game.Advance(60);
        Assert.Equal("USD 5.00", balance.Text);

        // A change of the balance by an earlier payment does not hide the cash that is not paid yet.
        Payments.Instance.Pay(RewardUtil.CreateCashRequest(3));
        Payments.Instance.Pay(PlayerDataMgr.CreateCreditRequest(50, TaskVOModel.Instance.GetFirstVO()!, ""));
        ModelDispatcher.Instance.Dispatch(ModelMsg.SpecCoinChanged);
        Assert.Equal("USD 8.00", balance.Text);
        game.Advance(1);
        Assert.Equal(("USD 8.00", 8), (balance.Text, PlayerDataMgr.Instance.PPCoin));
    }

    /// <summary>The connection is lost while the number counts up, before the request is answered, and afterwards.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(0, true)]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(30, false)]
    public void A_balance_never_falls_while_the_connection_is_lost_and_restored(int frames, bool isWeak)
    {
        using var game = new HeadlessGame(values: new Dictionary<string, string> { ["weakNetwork"] = isWeak ? "true" : "false" }).StartToBoard();
        RewardUtil.AddCash(9);
        game.Advance(1);
        var balance = game.Screen<MoneyUI>()!.Panel.Cash.Amount;
        var shown = new List<string>();
        RewardUtil.GiveCash(1.07);
        RewardUtil.GiveCash(2);
        Watch(() => balance.Text == "USD 12.07", 5);
        Watch(static () => false, frames / 60.0);
        game.SetServerReachable(false);
        Watch(static () => false, 3);
        RewardUtil.GiveCash(0.5);
        Watch(static () => false, 5);
        game.SetServerReachable(true);
        Watch(static () => PlayerDataMgr.Instance.PPCoin > 12.5, 60);
        Watch(static () => false, 6);
        Assert.Equal(("USD 9.00", "USD 12.57"), (shown[0], shown[^1]));
        Assert.Equal(shown.Order(Comparer<string>.Create(static (a, b) => Value(a).CompareTo(Value(b)))), shown);

        void Watch(Func<bool> isOver, double limit) => game.Host.AdvanceUntil(() =>
        {
            shown.Add(balance.Text);
            return isOver();
        }, limit);

        static double Value(string text) => double.Parse(text.Split(' ')[^1], CultureInfo.InvariantCulture);
    }

    [Fact]
    public void The_player_receives_the_amounts_that_popups_show()
    {
        using var game = new HeadlessGame().StartToBoard();
        var promised = new List<string>();
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.FlopCardOpen, static () => { });
        game.Advance(4);
        var flip = game.Screen<FlopCardUI>()!.Panel;
        foreach (var card in new[] { flip.Card3, flip.Card1, flip.Card4, flip.Card2 })
        {
            game.Click(card);
            game.Advance(0.6);
            promised.Add(card.Amount.Text);
            game.Host.AdvanceUntil(() => flip.BonusAmount.Text != "?", 3);
            if (flip.BonusAmount.Text != "?")
                promised.Add(flip.BonusAmount.Text);
            game.Advance(4);
            AssertPaid();
        }
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.FlopCardOpen, static () => { });
        Assert.Equal("0/4", game.Screen<FlopCardUI>()!.Panel.Progress.Count.Text);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.FlopCardClose);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.ComboBonusOpen, static () => { });
        game.Advance(1);
        promised.Add(game.Screen<ComboBonusUI>()!.Panel.Amount.Text);
        game.Click(game.Screen<ComboBonusUI>()!.Panel.Receive);
        game.Advance(4);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.FreeDiamondOpen, static () => { });
        game.Advance(1);
        promised.Add(game.Screen<FreeDiamondUI>()!.Panel.Amount.Text);
        var claim = game.Screen<FreeDiamondUI>()!.Panel.Claim;
        var pressed = claim.LocalToRoot(claim.Size / 2);
        game.Click(claim);
        Assert.Equal(pressed, UIMgr.Instance.OpenUIs.OfType<GoldFlyAnimUI>().Single().Panel.Holder.LocalToRoot(default));
        game.Advance(4);
        AssertPaid();

        void AssertPaid() => Assert.Equal((Sum(isCash: false), Sum(isCash: true)), (PlayerDataMgr.Instance.diamond, Math.Round(PlayerDataMgr.Instance.PPCoin, 2)));

        double Sum(bool isCash) => Math.Round(promised.Where(text => text.StartsWith("USD", StringComparison.Ordinal) == isCash)
            .Sum(static text => double.Parse(text.Split(' ')[^1], CultureInfo.InvariantCulture)), 2);
    }

    [Fact]
    public void Cards_that_are_clicked_while_another_one_turns_turn_next()
    {
        using var game = new HeadlessGame().StartToBoard();
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.FlopCardOpen, static () => { });
        game.Advance(2);
        var panel = game.Screen<FlopCardUI>()!.Panel;
        game.Click(panel.Card1);
        game.Click(panel.Card2);
        game.Advance(0.6);
        game.Click(panel.Card3);
        Assert.Equal((1, 0, 0), (panel.Card1.FacePage.SelectedIndex, panel.Card2.FacePage.SelectedIndex, panel.Card3.FacePage.SelectedIndex));
        game.Advance(4);
        Assert.Equal((1, 1, 1), (panel.Card1.FacePage.SelectedIndex, panel.Card2.FacePage.SelectedIndex, panel.Card3.FacePage.SelectedIndex));
    }

    [Fact]
    public void A_restart_does_not_change_the_cards_of_a_passed_level()
    {
        var home = TemporaryFolder.Create();
        string[] before;
        using (var game = new HeadlessGame(home).StartToBoard())
        {
            before = OpenCards(game);
            game.Advance(4);
            game.Click(game.Screen<FlopCardUI>()!.Panel.Card2);
        }
        using var again = new HeadlessGame(home, seed: 2).StartToBoard();
        Assert.Equal(before, OpenCards(again));
        again.Advance(4);
        var cards = again.Screen<FlopCardUI>()!.Panel;
        Assert.Equal(("1/4", 0, 1), (cards.Progress.Count.Text, cards.Card1.FacePage.SelectedIndex, cards.Card2.FacePage.SelectedIndex));
        // The end of the level still offers the other cards.
        Assert.Empty(QMLocalDataCtrl.Instance.FetchedPassRewardLevel);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.FlopCardClose);
        GameDispatcher.Instance.Dispatch(GameMsg.GoNextLevel);
        Assert.NotEqual(before, OpenCards(again));

        static string[] OpenCards(HeadlessGame game)
        {
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.FlopCardOpen, null);
            var panel = game.Screen<FlopCardUI>()!.Panel;
            return [panel.Card1.Amount.Text, panel.Card2.Amount.Text, panel.Card3.Amount.Text, panel.Card4.Amount.Text];
        }
    }

    [Fact]
    public void A_balance_that_an_animation_has_lifted_is_disposed_with_its_screen()
    {
        using var game = new HeadlessGame().StartToBoard();
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.TaskAchievenmentOpen);
        var screen = game.Screen<TaskAchievenmentUI>()!;
        var credits = screen.Panel.Credits;
        screen.FlyReward(new TaskVO { rewardType = (int)RewardKind.diamond, reward = 300 });
        game.Advance(0.2);
        Assert.Equal((nameof(UILayer.System), false), (credits.Parent!.Name, credits.Touchable));
        screen.RequestClose();
        game.Advance(3);
        Assert.True(credits.IsDisposed);
    }
}
