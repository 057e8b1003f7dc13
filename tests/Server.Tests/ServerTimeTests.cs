using System.Text.Json.Nodes;
using Quillmoor.LocalServer;
using Xunit;

namespace Quillmoor.Tests;

/// <summary>Timers, daily rewards, draws and wrong clocks.</summary>
public sealed class ServerTimeTests
{
    private readonly TestServer server = new();

    [Fact]
    public void Timers_run_on_while_the_game_is_closed()
    {
        var game = server.Login();
        game.Ask("C2S_timer_add", """{"id":"short","timeout":60,"data":{"tag":"tree","data":{"level":3}}}""");
        game.Ask("C2S_timer_add", """{"id":"long","timeout":600}""");
        game.Session.Closed();
        server.Pass(TimeSpan.FromSeconds(100));

        game = server.Login();
        server.Pass(TimeSpan.Zero);
        Assert.DoesNotContain("S2C_timer_out", game.Order);
        var timers = game.Ask("C2S_timer_sync")["data"]!["timers"]!.AsArray();
        Assert.Equal("short 60, long 100", string.Join(", ", timers.Select(timer => $"{timer!["id"]} {timer["elapsed"]}")));
        Assert.Equal("S2C_timer_sync S2C_timer_out", game.Order);
        Assert.Equal("""{"id":"short","timeout":60,"data":{"tag":"tree","data":{"level":3}}}""", game.Received[1]["data"]!.ToJsonString());

        game.Received.Clear();
        server.Pass(TimeSpan.FromSeconds(499));
        Assert.Empty(game.Received);
        server.Pass(TimeSpan.FromSeconds(1));
        Assert.Equal("long", (string)Assert.Single(game.Received)["data"]!["id"]!);
        Assert.Equal(1, (int)game.Ask("C2S_timer_add", """{"id":"next","timeout":60}""")["data"]!["timer_cnt"]!);
    }

    [Fact]
    public void The_check_in_offers_the_next_reward_at_midnight()
    {
        var game = server.Login();
        game.Ask("C2S_daily_check_in");
        Assert.Equal("You have already claimed this", (string)game.Ask("C2S_daily_check_in")["err"]!);
        Assert.Equal("""{"day":0,"next_time":43200}""", game.Basic("daily_check_in").ToJsonString());

        game.Received.Clear();
        server.Pass(TimeSpan.FromHours(12));
        Assert.Equal("""{"basic":{"daily_check_in":{"day":1,"next_time":0}}}""", Assert.Single(game.Received)["data"]!.ToJsonString());
    }

    /// <summary>The clock finally goes back by a day, or to a year before the first release, as after an empty battery.</summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(-9000)]
    public void A_changed_system_clock_brings_no_rewards_and_stops_no_timer(int days)
    {
        var game = server.Login();
        game.Ask("C2S_daily_check_in");
        for (var i = 0; i < 5; i++)
        {
            server.Pass(TimeSpan.FromDays(i % 2 == 0 ? 1 : -1));
            game.Ask("C2S_daily_check_in");
            server.Login();
        }
        game.Ask("C2S_timer_sync");
        game.Ask("C2S_timer_add", """{"id":"tree","timeout":600}""");
        server.Pass(TimeSpan.FromSeconds(300));
        server.Pass(TimeSpan.FromDays(days));
        Assert.Equal(2, (int)game.Ask("C2S_reg_login", """{"crypt_info":{"uid":"ann"}}""")["data"]!["login_days"]!);
        Assert.Equal(1, (int)game.Basic("daily_check_in")["day"]!);
        game.Received.Clear();
        for (var i = 0; i < 60; i++)
            server.Pass(TimeSpan.FromSeconds(5));
        Assert.Contains("S2C_timer_out", game.Order);
    }

    [Fact]
    public void A_clock_that_was_behind_for_a_moment_ends_no_timer()
    {
        var game = server.Login();
        game.Ask("C2S_timer_sync");
        game.Ask("C2S_timer_add", """{"id":"tree","timeout":600}""");
        game.Received.Clear();
        server.Pass(TimeSpan.FromMinutes(-50));
        server.Pass(TimeSpan.FromMinutes(50));
        Assert.Empty(game.Received);
    }

    [Fact]
    public void A_repeated_date_brings_no_second_free_ticket()
    {
        var game = server.Login();
        (int Hours, int Zone, bool IsNew)[] moves =
            [(0, 2, true), (13, 2, true), (0, -5, false), (-3, 2, false), (3, 2, false), (8760, 2, true), (-8760, 2, false), (24, 2, true), (8736, 2, false)];
        foreach (var (hours, zone, isNew) in moves)
        {
            server.Now = server.Now.ToOffset(TimeSpan.FromHours(zone));
            server.Pass(TimeSpan.FromHours(hours));
            Assert.Equal((hours, zone, isNew), (hours, zone, game.Ask("C2S_common_raffle_pool_free_ticket")["err"] == null));
        }
    }

    [Fact]
    public void Data_of_earlier_versions_counts_each_login_day_once()
    {
        using (server.GameServer.BeginBatch())
            server.GameServer.Store.WritePlayer("ann", null, "ANN", """{"Uid":"ann","LoginDays":3,"Today":{"Date":"2026-03-01"}}""");
        foreach (var days in (int[])[3, 4])
        {
            Assert.Equal(days, (int)server.Login().Ask("C2S_reg_login", """{"crypt_info":{"uid":"ann"}}""")["data"]!["login_days"]!);
            server.Pass(TimeSpan.FromDays(1));
        }
    }

    [Fact]
    public void A_claimed_task_is_paid_once_and_a_daily_one_once_a_day()
    {
        const string Daily = """{"claim_dailytasks":{"Watch_N_videos":{"3":{"c":2,"get":999999}}}}""";
        const string Achievement = """{"claim_achievements":{"Watch_N_videos":{"20":{"c":2,"get":1},"500":{"c":3,"get":1}}}}""";
        int Reward(int task) => (int)Tables.Row("Task", task)!["reward"]!;
        var paid = 1000 + Reward(1) + Reward(5);
        var game = server.Login();
        foreach (var upload in (string[])[Daily, Achievement, """{"claim_dailytasks":{},"claim_achievements":{}}""", Daily, Achievement])
            game.Ask("C2S_preferences", upload);
        Assert.Equal((paid, Reward(7)), ((int)game.Basic("credit"), (int)game.Basic("SPEC_COIN")["PP"]!));

        // The date in the record decides, because the game may notice midnight late.
        server.Pass(TimeSpan.FromDays(1));
        game.Ask("C2S_preferences", Daily);
        Assert.Equal(paid, (int)game.Basic("credit"));
        game.Ask("C2S_preferences", """{"date":"20260302"}""");
        game.Ask("C2S_preferences", Daily);
        game.Ask("C2S_preferences", Achievement);
        Assert.Equal(paid + Reward(1), (int)game.Basic("credit"));

        // After the clock was ahead, an earlier date follows. It pays nothing, but the next one does.
        foreach (var date in (string[])["20250301", "20250302"])
        {
            game.Ask("C2S_preferences", $$"""{"date":"{{date}}"}""");
            game.Ask("C2S_preferences", Daily);
        }
        Assert.Equal(paid + Reward(1) * 2, (int)game.Basic("credit"));
    }

    [Fact]
    public void The_raffle_sells_closes_draws_and_pays()
    {
        server.GameServer.Settings.Conf["reward"]![0]!["probability"] = 1;
        using var sure = new TestServer(settings: server.GameServer.Settings);
        var game = sure.Login();
        JsonNode State() => game.Ask("C2S_common_raffle_extra_info")["data"]!;

        Assert.Equal((1, 0L), ((int)State()["is_free"]!, (long)State()["reveal_time"]!));
        game.Ask("C2S_common_raffle_pool_free_ticket");
        Assert.Equal("You have already claimed this", (string)game.Ask("C2S_common_raffle_pool_free_ticket")["err"]!);
        game.Ask("C2S_common_raffle_pool_free_ticket", """{"ad":true}""");
        Assert.Equal("This is not ready yet", (string)game.Ask("C2S_common_raffle_pool_free_ticket", """{"ad":true}""")["err"]!);
        Assert.Equal((2, 0, 2), ((int)State()["ticket"]!, (int)State()["is_free"]!, (int)State()["ad_lefts"]!));

        sure.Pass(TimeSpan.FromMinutes(20));
        Assert.Equal(sure.Now.ToUnixTimeSeconds() + 60, (long)State()["reveal_time"]!);
        Assert.Equal("The draw is about to start", (string)game.Ask("C2S_common_raffle_pool_buy_ticket")["err"]!);

        sure.Pass(TimeSpan.FromMinutes(1));
        Assert.Equal("0 1 1 3 50 0", Join(State(), "ticket", "rank", "last_reward", "reward_type", "USDs", "reveal_time"));
        Assert.Equal(game.Ask("C2S_reg_login", """{"crypt_info":{"uid":"ann"}}""")["data"]!["invite_code"]!.ToString(),
            game.Ask("C2S_common_raffle_history")["data"]!["history"]!.AsArray()[^1]!["name"]!.ToString());

        game.Ask("C2S_get_common_raffle_reward");
        Assert.Equal("S2C_get_common_raffle_reward S2C_info", game.Order);
        Assert.Equal("0 0", Join(State(), "rank", "last_reward"));
        Assert.Equal("50", game.Basic("SPEC_COIN")["PP"]!.ToString());

        // Nobody looks at the next draw. It ends without a player, and the sale after it is open.
        sure.Pass(TimeSpan.FromHours(1));
        Assert.Equal("0 0", Join(State(), "reveal_time", "progress"));
    }

    [Fact]
    public void An_unclaimed_prize_is_paid_before_the_next_one_replaces_it()
    {
        server.GameServer.Settings.Conf["reward"]![0]!["probability"] = 1;
        using var sure = new TestServer(settings: server.GameServer.Settings);
        var game = sure.Login();
        for (var draw = 0; draw < 2; draw++)
        {
            game.Ask("C2S_common_raffle_pool_free_ticket", """{"ad":true}""");
            foreach (var minutes in (int[])[60, 1])
            {
                sure.Pass(TimeSpan.FromMinutes(minutes));
                game.Ask("C2S_common_raffle_extra_info");
            }
        }
        game.Ask("C2S_get_common_raffle_reward");
        Assert.Equal("100", game.Basic("SPEC_COIN")["PP"]!.ToString());
    }

    [Fact]
    public void A_late_claim_of_yesterdays_free_ticket_counts_once()
    {
        var game = server.Login();
        var late = $$"""{"time":{{server.Now.AddDays(-1).ToUnixTimeSeconds()}}}""";
        foreach (var claim in (string[])[late, "{}"])
        {
            Assert.Null(game.Ask("C2S_common_raffle_pool_free_ticket", claim)["err"]);
            Assert.Equal("You have already claimed this", (string)game.Ask("C2S_common_raffle_pool_free_ticket", claim)["err"]!);
        }
    }

    [Fact]
    public void Tickets_become_cheaper_with_each_purchase_up_to_a_limit()
    {
        var game = server.Login();
        game.Ask("C2S_update_credit", """{"change":9000}""");
        var spent = Enumerable.Range(0, 9).Select(_ =>
        {
            var before = (int)game.Basic("credit");
            game.Ask("C2S_common_raffle_pool_buy_ticket", """{"price_type":0}""");
            return before - (int)game.Basic("credit");
        });
        Assert.Equal([100, 95, 90, 85, 80, 75, 70, 70, 70], spent);
    }

    [Fact]
    public void A_verification_code_allows_five_attempts()
    {
        var game = server.Login();
        string? Try(string code) => (string?)game.Ask("C2S_verify_code", $$"""{"phone_number":"5550100","code":"{{code}}"}""")["err"];
        string NewCode()
        {
            game.Ask("C2S_get_verify_code", """{"phone_number":"5550100"}""");
            return ((string)game.Received[1]["data"]!["msg"]!["def"]!)[^6..];
        }

        Assert.Null(Try(NewCode()));
        Assert.Equal("5550100", (string)game.Ask("C2S_info", """{"fields":["personal"]}""")["data"]!["personal"]!["mobile"]!);

        var code = NewCode();
        Assert.All(Enumerable.Range(0, 5), _ => Assert.Equal("The code is wrong", Try("0")));
        Assert.Equal("The code has expired, ask for a new one", Try(code));
    }

    private static string Join(JsonNode data, params string[] members) => string.Join(' ', members.Select(member => data[member]));
}
