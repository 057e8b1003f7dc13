using Quillmoor.Engine;
using Quillmoor.Headless;
using Quillmoor.LocalServer;
using Quillmoor.Protocol;
using Xunit;
using static Quillmoor.C503_redeem;

namespace Quillmoor.Tests;

public sealed class RedeemTests
{
    private const string Email = "me@play.example";

    private static CommonUtil Account => CommonUtil.Instance;

    [Fact]
    public void Credits_buy_gift_cards_and_become_cash_that_buys_cash_cards()
    {
        using var game = Start(20_000, "isOpenRedeem");
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.RedeemOpen, RedeemPage.gift);
        game.Advance(1);
        var panel = game.Screen<RedeemUI>()!.Panel;
        Assert.Equal((8, "GIFT WALLET"), (panel.Gifts.Cards.ItemCount, panel.Records.Title));
        game.Click(panel.Gifts.Cards.GetRow(1)!);
        game.Advance(0.5);
        Assert.Equal("NOT ENOUGH COINS", Enter(game, Email, Email));
        Close(game);

        game.Click(panel.Gifts.Cards.GetRow(0)!);
        game.Advance(0.5);
        foreach (var (first, second, refusal) in new[]
        {
            ("", Email, "EMAIL IS BLANK"), ("me@play", "me@play", "EMAIL NOT RIGHT"), (Email, "ME@play.example", "EMAIL NOT EQUAL"), (Email, Email, null),
        })
            Assert.Equal(refusal, Enter(game, first, second));
        Assert.StartsWith("Congratulations!You have successfully redeemed! The gift card", Form(game).Result.Text, StringComparison.Ordinal);
        Close(game);
        Assert.Equal(("Google play gift card $10", "10000"), (panel.Records.Title, panel.Gifts.Credit.Text));

        game.Click(panel.CashTab);
        for (var dollar = 0; dollar < 10; dollar++)
        {
            game.Click(panel.Cash.Convert);
            game.Advance(0.5);
        }
        game.Advance(2);
        // The player has also earned a dollar for each of five friends.
        Assert.Equal(("0", "15.00"), (panel.Cash.Credit.Text, panel.Cash.Cash.Text));
        game.Click(panel.CardTab);
        game.Click(panel.Cards.Cards.GetRow(0)!);
        game.Advance(0.5);
        Assert.Null(Enter(game, Email, Email));
        Close(game);
        Assert.Equal((5, "cash redeem$10"), (Account.GetLocalCash(), panel.Records.Title));
        game.Click(panel.Records);
        game.Advance(1);
        Assert.Equal("cash redeem$10", ((com_giftWalletIten)game.Screen<GiftWalletUI>()!.Panel.Records.GetRow(0)!).Description.Text);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void A_card_is_bought_once_despite_a_lost_connection(int frames)
    {
        using var game = Start(20_000, "isOpenRedeem");
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.RedeemOpen, RedeemPage.gift);
        game.Advance(1);
        game.Click(game.Screen<RedeemUI>()!.Panel.Gifts.Cards.GetRow(0)!);
        game.Advance(0.5);
        (Form(game).Email.Text, Form(game).EmailAgain.Text) = (Email, Email);
        game.Click(Form(game).Confirm);
        game.Advance(frames / 60.0);
        game.SetServerReachable(false);
        game.Advance(4);
        Assert.Null(game.Screen<GameLoadingUI>());
        game.SetServerReachable(true);
        Assert.True(game.Host.AdvanceUntil(static () => NetState.IsOnline, 30));
        game.Advance(12);
        Assert.Equal(("result", 10_000, 1), (Form(game).PagePage.SelectedPage, PlayerDataMgr.Instance.Credit, Account.GetInfo().gifts!.Count));
    }

    [Fact]
    public void A_guest_must_log_in_to_redeem()
    {
        using var game = Start(20_000, new GuestChannel(), "isOpenRedeem");
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.RedeemOpen, RedeemPage.gift);
        game.Advance(1);
        game.Click(game.Screen<RedeemUI>()!.Panel.Gifts.Cards.GetRow(0)!);
        game.Advance(0.5);
        Assert.Null(Enter(game, Email, Email));
        Assert.Equal(("account", 20_000), (Form(game).PagePage.SelectedPage, PlayerDataMgr.Instance.Credit));
        game.Click(Form(game).FirstAccount);
        game.Advance(1);
        Assert.Equal(("result", 10_000), (Form(game).PagePage.SelectedPage, PlayerDataMgr.Instance.Credit));
    }

    [Fact]
    public void The_cash_trial_requires_time_and_friends_and_videos_shorten_the_time()
    {
        using var game = Start(0, "isOpenRedeem", "isOpenPayPalTrial");
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.PayPalTrialOpen);
        game.Advance(1);
        var panel = game.Screen<PayPalTrialUI>()!.Panel;
        Assert.Equal(("waiting", "30", false), (panel.StatePage.SelectedPage, panel.Minutes.Text, panel.Redeem.Enabled));
        game.Click(panel.CutTime);
        game.Advance(2);
        Assert.Equal(("cooling", false), (panel.StatePage.SelectedPage, panel.CutTime.Enabled));
        Assert.True(game.Host.AdvanceUntil(() => panel.StatePage.SelectedPage == "ready", 60));
        game.Click(panel.Friends);
        game.Advance(1);
        Assert.Equal(5, game.Screen<PayPalTrialFriendsUI>()!.Panel.Friends.ItemCount);
        game.Click(game.Screen<PayPalTrialFriendsUI>()!.Panel.Close);
        game.Advance(1);

        game.Click(panel.Redeem);
        game.Advance(1);
        var cards = game.Screen<RedeemUI>()!.Panel.Cards.Cards;
        Assert.Equal(4, cards.ItemCount);
        game.Click(cards.GetRow(0)!);
        game.Advance(0.5);
        Assert.Null(Enter(game, Email, Email));
        Assert.Equal((3, 10), (cards.ItemCount, Account.GetInfo().redeem_cashes!.Single().amount));
    }

    [Fact]
    public void Five_friends_unlock_a_redemption_of_one_dollar()
    {
        using var game = Start(0, "isOpenRedeem", "isOpenPPRedeem");
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.PPRedeemOpen);
        game.Advance(1);
        var board = game.Screen<PPRedeemUI>()!.Panel.Friends;
        Assert.Equal("closed", board.StatePage.SelectedPage);
        RewardUtil.AddCash(2.5f);
        game.Advance(1);
        Assert.Equal(("open", "$2.5", true), (board.StatePage.SelectedPage, board.Balance.Text, board.Redeem.Enabled));
        game.Click(((CS613_pp_redeem.com_player)board.Wall.GetRow(6)!).Invite);
        game.Advance(1);
        game.Click(game.Screen<NewMakeup_InviteUI>()!.Panel.Close);
        game.Advance(1);
        game.Click(board.Redeem);
        game.Advance(1);
        Assert.Null(Enter(game, Email, Email));
        Assert.Equal(("$1.5", false, 1), (board.Balance.Text, board.Redeem.Enabled, PlayerDataMgr.Instance.specCoinRedeemTimes));
        Close(game);
        game.Click(board.Records);
        game.Advance(1);
        Assert.Equal("paypal redeem$1", ((com_giftWalletIten)game.Screen<GiftWalletUI>()!.Panel.Records.GetRow(0)!).Description.Text);
    }

    [Theory]
    [InlineData(25, 4, "20 0 0")]
    [InlineData(3, 2, "3 2 15")]
    public void The_wall_of_friends_has_twenty_slots(int friends, int coming, string places)
    {
        var slots = PPRedeemUI.GetSlots(new() { friends = Make(friends), pre_friends = Make(coming) });
        Assert.Equal(places, string.Join(' ', new[] { SpecCoinRedeenItemType.friend, SpecCoinRedeenItemType.preFriend, SpecCoinRedeenItemType.robot }
            .Select(type => slots.Count(slot => slot.type == type))));

        static List<FriendItem> Make(int count) => [.. Enumerable.Range(0, count).Select(static _ => new FriendItem())];
    }

    [Fact]
    public void A_video_gives_a_store_card_until_the_last_card_or_the_daily_limit()
    {
        using var game = Start(0, "isOpenGPCard");
        var player = PlayerDataMgr.Instance;
        foreach (var (args, total) in new[] { (null, "$ 0.50"), (new GPCardRewardArgs { Value = 3 }, "$ 3.50"), (null, "$ 4.50") })
        {
            UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GPCardCongratulationOpen, args);
            game.Advance(1);
            game.Click(game.Screen<GPCardCongratulationUI>()!.Panel.Watch);
            game.Advance(4);
            Assert.Equal((null, total), (game.Screen<GPCardCongratulationUI>(), CommonUtil.Instance.GetGPCardText()));
        }
        Assert.Equal((3, 3), (player.googlePlayCardID, player.todayGooglePlayCardRewardCount));
        player.todayGooglePlayCardRewardCount = AppCommonVOStatic.gpCardRewardDailyMaxCount;
        Assert.False(GPCardExchangeModel.CanAddGooglePlayCard());
        CtrlDispatcher.Instance.Dispatch(CtrlMsg.NewLoginDay);
        Assert.True(GPCardExchangeModel.CanAddGooglePlayCard());
        player.googlePlayCardID = GPCardVOModel.Instance.GetCount();
        Assert.False(GPCardExchangeModel.CanAddGooglePlayCard());
    }

    [Fact]
    public void Screens_of_disabled_features_do_not_open()
    {
        using var game = Start(20_000);
        var screens = UIMgr.Instance.OpenUIs.Count;
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.RedeemOpen, RedeemPage.gift);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.RedeemLoginOpen, new SpecCoinOffer());
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GiftWalletOpen, GiftWalletKind.diamondCard);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.PayPalTrialOpen);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.PPRedeemOpen);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GPCardExchangeOpen);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GPCardCongratulationOpen, null);
        game.Advance(1);
        Assert.Equal(screens, UIMgr.Instance.OpenUIs.Count);
    }

    [Fact]
    public void Screens_with_cash_do_not_open_if_the_server_has_disabled_cash()
    {
        using var game = Start(0, "isOpenRedeem", "isOpenPayPalTrial", "isOpenPPRedeem", "isOpenGPCard");
        CommonUtil.Instance.GetInfo().basic!.gifts_switch = false;
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.RedeemOpen, RedeemPage.gift);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.PayPalTrialOpen);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.PPRedeemOpen);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GPCardExchangeOpen);
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GPCardCongratulationOpen, null);
        game.Advance(1);
        Assert.DoesNotContain(UIMgr.Instance.OpenUIs, static ui => ui is RedeemUI or PayPalTrialUI or PPRedeemUI or GPCardExchangeUI or GPCardCongratulationUI);
    }

    private static HeadlessGame Start(int credit, params string[] switches) => Start(credit, new BaseChannel(), switches);

    /// <summary>Starts a game whose player has five friends.</summary>
    private static HeadlessGame Start(int credit, BaseChannel channel, params string[] switches)
    {
        var settings = ServerSettings.Load();
        settings.StartCredit = credit;
        settings.Friends = [.. settings.Friends.Take(5).Select(static friend => friend with { FromDay = 1 })];
        var trial = settings.Conf["paypal_trial"]!;
        (trial["require_online_time"], trial["ads_cooling_time_threshold"]) = (0.51, 0);
        var game = new HeadlessGame(values: switches.ToDictionary(static name => name, static _ => "true"), settings: settings);
        game.Host.Run.Enter();
        AppIdentity.Instance.SdkList = [new WindowPlatformOS(), channel, new BaseCoreSDK()];
        game.StartToBoard();
        TaskProgressMgr.Instance.AddProgress(TaskKeys.Shares, 1);
        game.Advance(4);
        return game;
    }

    private static com_login Form(HeadlessGame game) => game.Screen<RedeemLoginUI>()!.Panel;

    /// <summary>Types an e-mail twice and confirms it. Returns the refusal that the player reads.</summary>
    private static string? Enter(HeadlessGame game, string first, string second)
    {
        (Form(game).Email.Text, Form(game).EmailAgain.Text) = (first, second);
        game.Click(Form(game).Confirm);
        game.Advance(1);
        var refusal = game.Screen<TipsUI>()?.Panel.Content.Tip.Text;
        game.Advance(3);
        return refusal;
    }

    private static void Close(HeadlessGame game)
    {
        game.Click(Form(game).Close);
        game.Advance(1);
    }

    /// <summary>A platform on which the player is not logged in at first.</summary>
    private sealed class GuestChannel : BaseChannel
    {
        private bool isLoggedIn;

        protected override T? Ask<T>(string method, string label, Func<T> answer, params object?[] args) where T : default =>
            method == "firebaseIsLogin" && !isLoggedIn ? default : base.Ask(method, label, answer, args);

        protected override void Do(string method, string label, Action? answer, params object?[] args)
        {
            isLoggedIn |= method == "facebookLogin";
            base.Do(method, label, answer, args);
        }
    }
}
