using Quillmoor.Engine;
using Quillmoor.Headless;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

/// <summary>Stops the game, the connection or the server at many moments. Afterwards a reward is both paid and claimed, or neither.</summary>
public sealed class PaymentTests
{
    private static readonly DateTimeOffset Noon = new(2030, 5, 1, 12, 0, 0, TimeSpan.Zero);
    private static readonly double[] Moments = [0, 0.02, 0.4, 1.1, 3.5, 6];

    private static readonly Dictionary<string, Case> Cases = new()
    {
        ["sign-in for diamonds"] = new(static () => { }, static _ => Sign(), static () => (Player.diamond / SignVOModel.Instance.GetVO(1)!.value, Player.lastSign), (0, 0), (1, 1)),
        ["sign-in for cash"] = new(static () => Player.lastSign = 1, static _ => Sign(), static () => (Player.PPCoin, Player.lastSign), (0, 1), (1, 2)),
        ["prize of the wheel"] = new(
            static () => { }, static _ => RewardUtil.GiveCash(5), static () => (Player.PPCoin, 0), (5, 0), (5, 0)),
        ["bonus that nobody claims"] = new(static () => { }, LeaveBonus, static () => (Player.PPCoin > 0 ? 1 : 0, 0), (0, 0), (1, 0)),
        ["hidden card"] = new(
            static () => { }, TurnCard, static () => (Player.diamond + Player.PPCoin > 0 ? 1 : 0, QMLocalDataCtrl.Instance.PassPrizes.Count(static prize => prize.turned)), (0, 0), (1, 1)),
        ["gift of a level"] = new(
            static () => PlayedGame.Put("11", "23"), TakeGift, static () => (Player.diamond > 0 ? 1 : 0, QMLocalDataCtrl.Instance.FetchedPassRewardLevel.Count), (0, 0), (1, 1)),
        ["gold of a group"] = new(
            static () => PlayedGame.Put("111", "2233"), TakeGold, static () => (Player.diamond, QMLocalDataCtrl.Instance.Exp > 0 ? 1 : 0), (0, 0), (300, 1)),
        ["tool for diamonds"] = new(
            static () => Player.diamond = QMAppCommonVOStatic.PropConsumeCredit, BuyHammer,
            static () => (Player.diamond / QMAppCommonVOStatic.PropConsumeCredit, QMLocalDataCtrl.Instance.PropCount[0]), (1, 1), (0, 2)),
        ["cash card"] = new(static () => RewardUtil.AddCash(25), BuyCard, static () => (Player.PPCoin, Player.card_VellDic[1].status), (25, 0), (5, 1)),
        ["first card"] = new(
            static () =>
            {
                RewardUtil.AddCash(30);
                Player.beginTime_old = ExchangeUtil.GetNowSeconds() - ExchangeCommonVOStatic.FrontTime + 3;
                Player.account_old = "me@play.example";
            },
            TakeOutFirstCard,
            static () => (Player.PPCoin, Player.isEnd_old ? Player.cardData_old.status : 0), (30, 0), (0, 1)),
        ["task for cash"] = new(
            static () => TaskProgressMgr.Instance.AddProgress(CashTask.taskKey, CashTask.value),
            static _ => CtrlDispatcher.Instance.Dispatch(CtrlMsg.ClaimTask, CashTask),
            static () => (Player.PPCoin, CashTask.IsClaim() ? 1 : 0), (0, 0), (2, 1)),
    };

    private static TaskVO CashTask => TaskVOModel.Instance.GetVOList().First(static task => (RewardKind)task.rewardType == RewardKind.cash);

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    public static TheoryData<string> Names => [.. Cases.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void A_kill_neither_loses_nor_repeats_a_payment(string name) => KillDuring(Cases[name]);

    /// <summary>The weak-network mode keeps the record in a file of its own.</summary>
    [Theory]
    [InlineData("sign-in for diamonds")]
    [InlineData("gold of a group")]
    public void A_kill_in_weak_network_mode_neither_loses_nor_repeats_a_payment(string name) =>
        KillDuring(Cases[name], new Dictionary<string, string> { ["weakNetwork"] = "true" });

    [Fact]
    public void Closing_the_game_during_an_order_logs_no_error()
    {
        var game = new HeadlessGame().StartToBoard();
        Payments.Instance.Order(new C2S_get_common_raffle_reward(), static _ => { });
        game.Dispose();
        Assert.Empty(game.Errors);
    }

    private static void KillDuring(Case test, Dictionary<string, string>? values = null)
    {
        var copies = new List<string>();
        using (var game = Prepare(test, values))
        {
            test.Act(game);
            var start = game.Host.Run.Clock.RealTime;
            foreach (var moment in Moments)
            {
                game.Host.AdvanceUntil(() => game.Host.Run.Clock.RealTime - start >= moment, 10);
                copies.Add(Copy(game.Home));
            }
            Assert.Empty(game.Errors);
            Assert.Equal(test.After, test.State());
        }
        var ends = copies.ConvertAll(home =>
        {
            using var again = new HeadlessGame(home, values: values, start: Noon.AddMinutes(5)).StartToLobby();
            again.Advance(2);
            return test.State();
        });
        Assert.All(ends, end => Assert.True(end == test.Before || end == test.After, $"{end}"));
        Assert.Equal(test.After, ends[^1]);
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void A_lost_connection_neither_loses_nor_repeats_a_payment(string name)
    {
        var test = Cases[name];
        foreach (var frames in new[] { 0, 1, 60 })
        {
            using var game = Prepare(test);
            test.Act(game);
            game.Advance(frames / 60.0);
            game.LoseServer();
            game.Advance(3);
            Assert.True(test.State() == test.Before || test.State() == test.After, $"{frames}: {test.State()}");
            Assert.Equal(ExchangeUtil.GetLocalMoneyText(), game.Screen<MoneyUI>()!.Panel.Cash.Amount.Text);
        }
    }

    /// <summary>The server remembers the names of the last 200 payments only.</summary>
    [Fact]
    public void Many_payments_without_the_server_and_a_lost_answer_are_paid_once()
    {
        using var game = Prepare(Cases["prize of the wheel"]);
        game.SetServerReachable(false);
        for (var i = 0; i < 250; i++)
            Payments.Instance.Pay(RewardUtil.CreateCashRequest(1));
        game.LoseServer();
        Payments.Instance.Pay(RewardUtil.CreateCashRequest(1000));
        // The server processes the requests in this frame. The answers would arrive in the next one.
        game.Advance(1 / 60.0);
        game.LoseServer();
        game.Advance(3);
        Assert.Equal(1250, Player.PPCoin);
    }

    [Fact]
    public void A_refused_payment_changes_nothing_and_shows_the_reason()
    {
        using var game = Prepare(Cases["first card"]);
        Player.cardData_old.cardValue = 31;
        ModuleMgr.Instance.GetModel<InfoModel>().info.basic!.SPEC_COIN!.PP = 40;
        bool? isDone = null;
        ModuleMgr.Instance.GetModel<Exchange_oldModel>().TakeOut(done => isDone = done);
        game.Advance(0.5);
        Assert.Equal((false, false, 0), (isDone, Player.isEnd_old, Player.cardData_old.status));
        Assert.Equal("Not enough play money", game.Screen<TipsUI>()!.Panel.Content.Tip.Text);

        game.SetServerReachable(false);
        game.Advance(3);
        ModuleMgr.Instance.GetModel<Exchange_oldModel>().TakeOut(done => isDone = done);
        game.Advance(0.5);
        var toast = game.Screen<TipsUI>()!;
        // On any other layer the reconnect screen would cover the toast.
        Assert.Equal(("No connection. Nothing was taken.", UILayer.System), (toast.Panel.Content.Tip.Text, toast.Layer));
        // An order that stays open would be sent again at the next start.
        Assert.Empty(Payments.Instance.Open);
    }

    [Fact]
    public void A_payment_is_sent_again_after_a_fault_of_the_server()
    {
        using var game = Prepare(Cases["prize of the wheel"]);
        Payments.Instance.Pay(RewardUtil.CreateCashRequest(5));
        Fail("S2C_update_spec_coin");
        game.LoseServer();
        game.Advance(2);
        Assert.Equal((0, 5), (Payments.Instance.Open.Count, Player.PPCoin));

        // The server may have charged an order whose first answer was lost.
        Payments.Instance.Order(new C2S_daily_check_in());
        game.SetServerReachable(false);
        game.Advance(1);
        game.SetServerReachable(true);
        Assert.True(game.Host.AdvanceUntil(static () => Payments.Instance.Open.Any(static order => order.IsAsked), 60));
        Fail("S2C_daily_check_in");

        void Fail(string answer)
        {
            var id = Payments.Instance.Open.Single().RequestId;
            WSNetMgr.Instance.ReceiveProtoMsg($$"""{"id":{{id}},"type":"{{answer}}","err":"Out of order","code":"server_fault"}""");
            game.Advance(0.5);
            Assert.Single(Payments.Instance.Open);
        }
    }

    [Fact]
    public void A_payment_that_cannot_be_sent_does_not_repeat_the_others()
    {
        using var game = Prepare(Cases["prize of the wheel"]);
        game.SetServerReachable(false);
        var broken = RewardUtil.WinCash(1);
        broken.request = "unknown";
        Payments.Instance.Pay(broken);
        Payments.Instance.Pay(RewardUtil.CreateCashRequest(5));
        var first = WSNetMgr.Instance.PeekNextRequestId;
        game.LoseServer();
        game.Advance(1);
        Assert.Equal((5, first + 1), (Player.PPCoin, WSNetMgr.Instance.PeekNextRequestId));
    }

    /// <summary>The first error prevents the request, the others follow an answer.</summary>
    [Fact]
    public void An_error_before_or_after_an_answer_is_logged_and_a_payment_is_sent_again()
    {
        using var game = Prepare(Cases["prize of the wheel"]);
        var won = RewardUtil.WinCash(5);
        (var body, won.body) = (won.body, null);
        Payments.Instance.Pay(won);
        Assert.Single(game.Errors);

        won.body = body;
        game.Host.Run.Settings.Saving += FailOnce;
        game.LoseServer();
        game.Advance(1);
        Assert.Equal((5, 2), (Player.PPCoin, game.Errors.Count()));

        AwaitedRequest.Send<S2C_get_verify_code>(
            new C2S_get_verify_code { data = new() { phone_number = "15550100" } }, static _ => throw new InvalidOperationException("on purpose"), static _ => { });
        game.Advance(1);
        Assert.Equal(3, game.Errors.Count());

        void FailOnce()
        {
            if (won.State != PaymentState.Booked)
                return;
            game.Host.Run.Settings.Saving -= FailOnce;
            throw new InvalidOperationException("on purpose");
        }
    }

    [Fact]
    public void A_failing_listener_of_the_diamonds_does_not_cost_the_player_a_tool()
    {
        const string Key = PlayerDataMgr.KeyPrefix + nameof(Preferences.diamond);
        var test = Cases["tool for diamonds"];
        using var game = Prepare(test);
        ValueChangeDispatcher<float>.Instance.AddListener(Key, static () => throw new InvalidOperationException("on purpose"));
        DataDispatcher.Instance.AddPriorityListener(Key, static () => throw new InvalidOperationException("on purpose"));
        test.Act(game);
        Assert.Equal(test.After, test.State());
        Assert.Equal((2, "0.00"), (game.Errors.Count(), game.Screen<MoneyUI>()!.Panel.Diamonds.Amount.Text));
    }

    [Fact]
    public void A_daily_reward_counts_for_the_day_of_its_claim()
    {
        using var game = new HeadlessGame(start: Noon.AddHours(12).AddSeconds(-20)).StartToLobby();
        for (var day = 0; day < 2; day++)
        {
            Payments.Instance.Order(new C2S_daily_check_in());
            Payments.Instance.Order(new C2S_common_raffle_pool_free_ticket { data = new() });
            game.LoseServer(40);
            game.Advance(5);
        }
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.RaffleRequestState);
        game.Advance(1);
        var (ladder, raffle) = (CheckInVOModel.Instance, ModuleMgr.Instance.GetModel<RaffleModel>().info!);
        Assert.Equal(game.Server.Settings.StartCredit + ladder.GetVO(1)!.reward + ladder.GetVO(2)!.reward, Player.Credit);
        Assert.Equal((2 * CommonUtil.Instance.GetConf()!.daily_free, 0), (raffle.ticket, raffle.is_free));
    }

    [Fact]
    public void Tasks_claimed_offline_are_paid_after_the_reconnect_and_do_not_delay_other_days()
    {
        var weak = new Dictionary<string, string> { ["weakNetwork"] = "true" };
        var game = Prepare(Cases["task for cash"], weak);
        try
        {
            Cases["task for cash"].Act(game);
            game.SetServerReachable(false);
            StartWithoutServer(day: 1);
            Assert.Equal("20300501", Player.date);
            ComeBack();
            Assert.Equal(("20300502", 2), (Player.date, Player.PPCoin));

            RewardUtil.GiveCash(1);
            StartWithoutServer(day: 2);
            Assert.Equal(3, Player.Cash);
            StartWithoutServer(day: 3);
            Assert.Equal("20300504", Player.date);
            Cases["task for cash"].Prepare();
            Cases["task for cash"].Act(game);
            ComeBack();
            Assert.Equal(5, Player.PPCoin);
        }
        finally
        {
            game.Dispose();
        }

        void StartWithoutServer(int day)
        {
            game.Dispose();
            game = new HeadlessGame(game.Home, values: weak, start: Noon.AddDays(day));
            game.SetServerReachable(false);
            game.StartToLobby();
        }

        void ComeBack()
        {
            game.SetServerReachable(true);
            game.Advance(90);
        }
    }

    /// <summary>Simulates a disk that rejects writes: a folder has the name of the write-ahead log.</summary>
    [Fact]
    public void Rewards_survive_a_kill_while_the_server_cannot_save_them()
    {
        var home = TemporaryFolder.Create();
        new HeadlessGame(home, start: Noon).StartToLobby().Dispose();
        var log = Path.Combine(home, "server", "server.db-wal");
        File.Delete(log);
        Directory.CreateDirectory(log);
        string copy;
        using (var game = new HeadlessGame(home, start: Noon.AddHours(1)).StartToBoard())
        {
            RewardUtil.GiveDiamonds(100);
            RewardUtil.GiveCash(25);
            game.Advance(10);
            BuyCard(game);
            game.Advance(5);
            Assert.Equal((100, 5), (Player.diamond, Player.PPCoin));
            copy = Copy(home);
        }
        using var again = new HeadlessGame(copy, start: Noon.AddHours(2)).StartToLobby();
        again.Advance(3);
        Assert.Equal((100, 5, 1, 1), (Player.diamond, Player.PPCoin, Player.card_VellDic[1].status, Player.card_VellDic[1].exchangeCount));
    }

    /// <summary>The first builds stored orders without a kind.</summary>
    [Theory]
    [InlineData("cash card", "CashCard")]
    [InlineData("first card", "StarterCard")]
    public void An_open_order_of_an_older_version_is_paid(string name, string kind)
    {
        var test = Cases[name];
        string home;
        using (var game = Prepare(test))
        {
            test.Act(game);
            Assert.True(game.Host.AdvanceUntil(() => Payments.Instance.Open.Any(order => order.kind == kind), 5));
            home = Copy(game.Home);
        }
        var settings = Path.Combine(home, "settings.json");
        var stored = File.ReadAllText(settings);
        var former = stored.Replace($""",\u0022kind\u0022:\u0022{kind}\u0022""", "", StringComparison.Ordinal);
        Assert.NotEqual(stored, former);
        File.WriteAllText(settings, former);
        using var again = new HeadlessGame(home, start: Noon.AddMinutes(5)).StartToLobby();
        again.Advance(2);
        Assert.Equal(test.After, test.State());
    }

    [Fact]
    public void A_popup_that_waits_for_the_server_can_be_closed_offline()
    {
        using var game = Prepare(Cases["first card"], new() { ["weakNetwork"] = "true" });
        TakeOutFirstCard(game);
        game.SetServerReachable(false);
        game.Advance(1);
        game.Click(game.Screen<ExchangeConfirm_oldUI>()!.Panel.Close);
        game.Advance(1);
        Assert.Null(game.Screen<ExchangeConfirm_oldUI>());
        game.SetServerReachable(true);
        Assert.True(game.Host.AdvanceUntil(() => Cases["first card"].State() == (0, 1)));
    }

    [Fact]
    public void An_account_that_is_corrected_offline_replaces_the_first_one()
    {
        using var game = Prepare(Cases["cash card"]);
        var order = new ExchangeData_Common { item_id = 1, amount = 5, email = "wrong@play.example" };
        Exchange_CommonCtrl.Instance.SendRedeem(order);
        game.SetServerReachable(false);
        game.Advance(0.5);
        order.email = "right@play.example";
        Exchange_CommonCtrl.Instance.SendRedeem(order);
        game.LoseServer();
        WSNetMgr.Instance.Send(new C2S_info { data = new() { fields = [C2S_info.personal] } });
        game.Advance(1);
        Assert.Equal((20, "right@play.example"), (Player.PPCoin, CommonUtil.Instance.GetPersonal()!.redeem_email));
        Assert.Equal("right@play.example", Player.exchangeRecord_Common.Single().email);
    }

    [Fact]
    public void A_reward_is_paid_even_if_its_screen_is_closed_by_code()
    {
        using var game = Prepare(Cases["hidden card"]);
        double Balances() => Player.diamond + Player.PPCoin;
        TurnCard(game);
        game.Advance(0.1);
        Assert.Equal((1, 0), (Payments.Instance.Open.Count, Balances()));
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.FlopCardClose);
        game.Advance(1);
        var card = Balances();
        Assert.True(card > 0);

        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GameTurntableOpen);
        game.Advance(1);
        game.Click(game.Screen<GameTurntableUI>()!.Panel.Spin);
        game.Advance(2);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GameTurntableClose);
        game.Advance(6);
        Assert.True(Balances() > card);
        Assert.Empty(Payments.Instance.Open);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_kill_right_after_the_video_for_a_lost_level_does_not_end_the_run()
    {
        string home;
        using (var game = new PlayedGame("11", "23").Game)
        {
            QMLocalDataCtrl.Instance.CurLevel = 5;
            PlayedGame.World.LevelEntity.TryEliminate((0, 1));
            game.Host.AdvanceUntil(() => game.Screen<GameOverUI>() != null);
            game.Advance(2);
            game.Click(game.Screen<GameOverUI>()!.Panel.Revive);
            home = Copy(game.Home);
        }
        using var again = new HeadlessGame(home).StartToBoard();
        Assert.Equal(5, QMLocalDataCtrl.Instance.CurLevel);
    }

    private static HeadlessGame Prepare(Case test, Dictionary<string, string>? values = null)
    {
        var game = new HeadlessGame(values: values, start: Noon).StartToBoard();
        test.Prepare();
        game.Advance(5);
        return game;
    }

    private static void Sign() => ModuleMgr.Instance.GetModel<SignModel>().Sign();

    private static void LeaveBonus(HeadlessGame _)
    {
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.ComboBonusOpen, static () => { });
        TimerUtil.GetSimpleTimer().AddTimer(2, static () => UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.ComboBonusClose));
    }

    private static void TurnCard(HeadlessGame game)
    {
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.FlopCardOpen, static () => { });
        game.Advance(4);
        game.Click(game.Screen<FlopCardUI>()!.Panel.Card1);
    }

    /// <summary>Passes a level while the cash features are off.</summary>
    private static void TakeGift(HeadlessGame game)
    {
        ModuleMgr.Instance.GetModel<InfoModel>().info.basic!.gifts_switch = false;
        ScoreSystem.CurrentScore = ScoreSystem.TargetScore();
        GamePlayWorld.Current!.LevelEntity.TryEliminate((0, 1));
        game.Host.AdvanceUntil(() => game.Screen<FreeDiamondUI>() != null);
        game.Advance(0.5);
        game.Click(game.Screen<FreeDiamondUI>()!.Panel.Claim);
    }

    private static void TakeGold(HeadlessGame game)
    {
        var board = GamePlayWorld.Current!.LevelEntity;
        foreach (var cell in board.FindConnected((0, 1)))
            board.GetBlock(cell).SetBlockType(BlockType.Gold);
        board.TryEliminate((0, 1));
        // Saves the settings while the blocks are still being removed, as any other change can.
        game.Host.Run.Settings.Save();
    }

    private static void BuyHammer(HeadlessGame game)
    {
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GetPropWindowOpen, 0);
        game.Advance(0.5);
        game.Click(game.Screen<GetPropWindowUI>()!.Panel.Diamonds);
    }

    private static void TakeOutFirstCard(HeadlessGame game)
    {
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.ExchangeConfirm_oldOpen);
        game.Advance(0.5);
        game.Click(game.Screen<ExchangeConfirm_oldUI>()!.Panel.Cash);
    }

    private static void BuyCard(HeadlessGame game)
    {
        Exchange_VellCtrl.Instance.Exchange(new ExchangeData_Vell { vo = Exchange_VellModel.Cards[0] });
        game.Advance(0.5);
        var form = (NM_makeupProcedure.com_rewardEmail)game.Screen<ExchangeEmail_CommonUI>()!.Root!;
        form.Account.Text = form.AccountAgain.Text = "me@play.example";
        game.Click(form.Confirm);
    }

    /// <summary>Copies the home folder, as a killed game would leave it now.</summary>
    private static string Copy(string home)
    {
        var copy = TemporaryFolder.Create();
        try
        {
            foreach (var file in Directory.GetFiles(home, "*", SearchOption.AllDirectories))
            {
                var target = Path.Combine(copy, Path.GetRelativePath(home, file));
                Directory.CreateDirectory(Path.GetDirectoryName(target)!);
                File.Copy(file, target);
            }
            return copy;
        }
        catch (FileNotFoundException)
        {
            // The settings were replaced during the copy.
            return Copy(home);
        }
    }

    /// <summary>A payment with its state before and after: a balance, and a number that must change together with it.</summary>
    private sealed record Case(Action Prepare, Action<HeadlessGame> Act, Func<(double, int)> State, (double, int) Before, (double, int) After);
}
