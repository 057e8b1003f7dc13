using Quillmoor.LocalServer;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class ServerRulesTests
{
    private const string Poor = "Not enough play money";
    private const string Wrong = "This amount is not possible";

    /// <summary>The player has 1000 credits, 20 "PP" and 10 USD before the request. `balances` contains all three after it.</summary>
    [Theory]
    [InlineData("C2S_update_spec_coin", """{"type":"PP","change":-20.005}""", null, "1000 0 10")]
    [InlineData("C2S_update_spec_coin", """{"type":"PP","change":-20.02}""", Poor, "1000 20 10")]
    [InlineData("C2S_update_spec_coin", """{"type":"XX","change":1}""", Wrong, "1000 20 10")]
    [InlineData("C2S_update_spec_coin", """{"change":99999,"conf_pos":["CommonFunc",0,"staticValue"]}""", null, "1000 100019 10")]
    [InlineData("C2S_update_spec_coin", """{"change":100000,"conf_pos":["CommonFunc",0,"staticValue"]}""", Wrong, "1000 20 10")]
    [InlineData("C2S_update_spec_coin", """{"change":1e30}""", Wrong, "1000 20 10")]
    [InlineData("C2S_update_spec_coin", """{"change":"much"}""", "Server error", "1000 20 10")]
    [InlineData("C2S_update_credit", """{"change":5,"times":3}""", null, "1015 20 10")]
    [InlineData("C2S_update_credit", """{"change":-1001}""", "Not enough coins", "1000 20 10")]
    [InlineData("C2S_update_credit", """{"change":2000000000,"times":2000000000}""", Wrong, "1000 20 10")]
    [InlineData("C2S_update_usd", """{"change":40,"day_limit_conf_pos":["RewardsMax",0,"allCashRewardsMax"]}""", null, "1000 20 50")]
    [InlineData("C2S_update_usd", """{"change":41,"day_limit_conf_pos":["RewardsMax",0,"allCashRewardsMax"]}""", null, "1000 20 10")]
    [InlineData("C2S_update_usd", """{"change":-11}""", null, "1000 20 10")]
    [InlineData("C2S_credit2USD", """{"credit":500}""", null, "500 20 10.5")]
    [InlineData("C2S_credit2USD", """{"credit":-500}""", Wrong, "1000 20 10")]
    [InlineData("C2S_redeem", """{"id":101}""", "Not enough coins", "1000 20 10")]
    [InlineData("C2S_redeem", """{"id":1}""", "This item does not exist", "1000 20 10")]
    [InlineData("C2S_redeem_cash", """{"amount":10}""", null, "1000 20 0")]
    [InlineData("C2S_redeem_cash", """{"amount":10,"paypal_trial":true}""", "This is not ready yet", "1000 20 10")]
    [InlineData("C2S_redeem_spec_coin", """{"amount":20,"item_id":1}""", null, "1000 0 10")]
    [InlineData("C2S_redeem_spec_coin", """{"amount":20,"item_id":6}""", null, "1000 20 10")]
    [InlineData("C2S_redeem_spec_coin", """{"amount":21,"item_id":6}""", Poor, "1000 20 10")]
    [InlineData("C2S_invited", """{"code":"ROBANN1"}""", null, "1300 20 10")]
    [InlineData("C2S_invited", """{"code":"BMXB845"}""", null, "1300 20 10")]
    [InlineData("C2S_invited", """{"code":"NOBODY7"}""", "Nobody has this invitation code", "1000 20 10")]
    [InlineData("C2S_redeem_invite", """{"id":1}""", "Invite more friends first", "1000 20 10")]
    [InlineData("C2S_invite_wakeup_collect", "{}", "You have already claimed this", "1000 20 10")]
    [InlineData("C2S_common_raffle_pool_buy_ticket", """{"price_type":1}""", null, "500 20 10")]
    [InlineData("C2S_common_raffle_pool_buy_ticket", """{"price_type":2}""", "Not enough coins", "1000 20 10")]
    [InlineData("C2S_common_raffle_pool_buy_ticket", """{"price_type":-1}""", "This item does not exist", "1000 20 10")]
    [InlineData("C2S_get_common_raffle_reward", "{}", "You have already claimed this", "1000 20 10")]
    [InlineData("C2S_daily_check_in", "{}", null, "1400 20 10")]
    [InlineData("C2S_daily_check_in", """{"time":999999999999999}""", null, "1400 20 10")]
    public void A_request_changes_balances_only_within_their_limits(string request, string data, string? refusal, string balances)
    {
        using var server = new TestServer();
        var game = server.Login();
        game.Ask("C2S_update_spec_coin", """{"change":20}""");
        game.Ask("C2S_update_usd", """{"change":10,"day_limit_conf_pos":["RewardsMax",0,"allCashRewardsMax"]}""");

        Assert.Equal(refusal, (string?)game.Ask(request, data)["err"]);
        Assert.Equal(balances, $"{game.Basic("credit")} {game.Basic("SPEC_COIN")["PP"]} {game.Basic("USD")}");
    }

    [Fact]
    public void A_payment_is_processed_once_and_an_empty_balance_buys_nothing()
    {
        using var server = new TestServer();
        var game = server.Login();
        const string Order = """{"amount":0.01,"item_id":1,"limit_cnt":99,"detail":"order"}""";
        Assert.Equal(Poor, (string?)game.Ask("C2S_redeem_spec_coin", Order)["err"]);
        for (var i = 0; i < 2; i++)
            Assert.Equal("5", game.Ask("C2S_update_spec_coin", """{"change":5,"detail":"prize"}""")["data"]!["spec_coin"]!.ToString());
        for (var i = 0; i < 2; i++)
            Assert.Null(game.Ask("C2S_redeem_spec_coin", Order)["err"]);
        Assert.Equal(4.99, (double)game.Basic("SPEC_COIN")["PP"]!);

        for (var i = 0; i < 300; i++)
            game.Ask("C2S_update_credit", $$"""{"change":1,"detail":"{{Guid.NewGuid():N}}"}""");
        game.Ask("C2S_update_spec_coin", """{"change":5,"detail":"prize"}""");
        Assert.Null(game.Ask("C2S_redeem_spec_coin", """{"amount":1,"item_id":2,"detail":"prize"}""")["err"]);
        Assert.Equal(3.99, (double)game.Basic("SPEC_COIN")["PP"]!);
    }

    /// <summary>The order matters, because screens animate from the old balance to the new one.</summary>
    [Theory]
    [InlineData("C2S_invited", """{"code":"ROBANN1"}""", "S2C_info S2C_invited")]
    [InlineData("C2S_redeem_cash", """{"amount":10}""", "S2C_redeem_cash S2C_info")]
    [InlineData("C2S_common_raffle_pool_buy_ticket", """{"price_type":0}""", "S2C_common_raffle_pool_buy_ticket S2C_info")]
    [InlineData("C2S_daily_check_in", "{}", "S2C_daily_check_in S2C_info")]
    public void Balances_are_sent_before_or_after_the_answer(string request, string data, string order)
    {
        using var server = new TestServer();
        var game = server.Login();
        game.Ask("C2S_update_usd", """{"change":10}""");
        game.Ask(request, data);
        Assert.Equal(order, game.Order);
    }

    [Fact]
    public void Every_request_has_a_handler_or_is_ignored_and_gets_its_answer()
    {
        using var server = new TestServer();
        var game = server.Login();
        foreach (var request in ProtoRegistry.Requests.Keys)
        {
            var answer = "S2C_" + request[4..];
            game.Received.Clear();
            game.Session.Receive($$"""{"id":900,"type":"{{request}}"}""");
            var answers = game.Received.Where(message => (long)message["id"]! == 900).Select(message => (string)message["type"]!);
            Assert.Equal(ProtoRegistry.Answers.ContainsKey(answer) ? [answer] : [], answers);
        }
        Assert.DoesNotContain(server.Logged, static line => line.Contains("no handler", StringComparison.Ordinal));
    }

    [Fact]
    public void A_price_that_could_be_charged_twice_is_refused_and_logged()
    {
        using var server = new TestServer();
        var game = server.Login();
        server.GameServer.Requests.Add<C2S_lucky_spin_data>(static (call, _) =>
        {
            Wallet.ChangeCredit(call, call.Player, -5, "Spin");
            return null;
        });
        game.Ask("C2S_lucky_spin");
        Assert.Equal("1000", game.Basic("credit").ToString());
        Assert.Contains("C2S_lucky_spin failed: A request that charges a balance needs AddBooked", server.Logged.Single(), StringComparison.Ordinal);
    }
}
