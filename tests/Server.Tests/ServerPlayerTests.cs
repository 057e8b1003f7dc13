using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;
using Quillmoor.LocalServer;
using Xunit;

namespace Quillmoor.Tests;

/// <summary>The stored data of players, also on damaged and full disks.</summary>
public sealed class ServerPlayerTests : IDisposable
{
    private const string Share = """{"life":{"Have_N_share":1}}""";

    private readonly string home = Directory.CreateTempSubdirectory("quillmoor-").FullName;

    public void Dispose() => Directory.Delete(home, recursive: true);

    [Fact]
    public void The_record_contains_every_valid_member_that_was_uploaded()
    {
        using (var server = new TestServer(home))
        {
            var game = server.Login();
            game.Ask("C2S_preferences", """{"diamond":1.5,"daily":{"Watch_N_videos":2},"maxScore":10,"data_ver":1}""");
            game.Ask("C2S_preferences", """{"maxScore":20,"diamond":"many","daily":7,"nobody":1,"account_old":null,"data_ver":2}""");
        }

        using var later = new TestServer(home);
        var data = new TestGame(later).Ask("C2S_reg_login", """{"crypt_info":{"uid":"ann"}}""")["data"]!;
        Assert.True(JsonNode.DeepEquals(
            JsonNode.Parse("""{"diamond":1.5,"daily":{"Watch_N_videos":2},"maxScore":20,"data_ver":2}"""), data["preferences"]));
    }

    [Fact]
    public void Two_games_of_one_player_and_even_two_servers_share_one_balance()
    {
        using var server = new TestServer(home);
        using var other = new TestServer(home);
        TestGame[] games = [server.Login(), server.Login(), other.Login()];
        for (var i = 0; i < 30; i++)
            games[i % 3].Ask("C2S_update_credit", """{"change":1}""");
        Assert.All(games, game => Assert.Equal("1030", game.Basic("credit").ToString()));

        games[0].Received.Clear();
        games[1].Ask("C2S_credit2USD", """{"credit":30}""");
        Assert.Equal("S2C_info", games[0].Order);
    }

    [Fact]
    public void A_change_that_could_not_be_saved_is_answered_with_an_error()
    {
        using var server = new TestServer(home);
        TestGame[] games = [server.Login(), server.Login("bob")];
        using var disk = new SqliteConnection($"Data Source={Path.Combine(home, "server.db")};Pooling=False");
        disk.Open();
        Run("CREATE TRIGGER full BEFORE UPDATE ON players WHEN NEW.uid = 'bob' BEGIN SELECT RAISE(ROLLBACK, 'disk full'); END");
        string[] requests = ["C2S_heartbeat", "C2S_update_credit"];
        using (server.GameServer.BeginBatch())
            foreach (var game in games)
            {
                game.Received.Clear();
                foreach (var request in requests)
                    game.Session.Receive($$$"""{"type":"{{{request}}}","data":{"change":1}}""");
            }

        Assert.All(games, game => Assert.Equal([null, "Server error"], game.Received.Select(answer => (string?)answer["err"])));
        Run("DROP TRIGGER full");
        Assert.All(games, game => Assert.Equal("1001", game.Ask("C2S_update_credit", """{"change":1}""")["data"]!["credit"]!.ToString()));

        void Run(string sql)
        {
            using var command = disk.CreateCommand();
            command.CommandText = sql;
            command.ExecuteNonQuery();
        }
    }

    [Fact]
    public void Friends_join_after_a_share_or_with_the_players_code()
    {
        using var server = new TestServer();
        var ann = server.Login();
        var code = (string)ann.Ask("C2S_info", """{"fields":["invite"]}""")["data"]!["invite"]!["code"]!;
        Assert.Equal("This is your own invitation code", (string)ann.Ask("C2S_invited", $$"""{"code":"{{code}}"}""")["err"]!);
        ann.Ask("C2S_preferences", """{"life":{"Watch_N_videos":1}}""");
        Assert.Equal((0, "0"), (CountFriends(), ann.Basic("USD").ToString()));
        ann.Ask("C2S_preferences", Share);
        Assert.Contains(ann.Received, static message => (int?)message["data"]!["invite"]?["count"] == 2);

        var bob = server.Login("bob");
        Assert.Null(bob.Ask("C2S_invited", $$"""{"code":"{{code}}"}""")["err"]);
        Assert.Equal("You have already entered an invitation code", (string)bob.Ask("C2S_invited", $$"""{"code":"{{code}}"}""")["err"]!);
        Assert.Equal((3, "3"), (CountFriends(), ann.Basic("USD").ToString()));

        // A game that has lost the answer asks again.
        Assert.Null(ann.Ask("C2S_redeem_invite", """{"id":1}""")["err"]);
        Assert.Null(ann.Ask("C2S_redeem_invite", """{"id":1}""")["err"]);
        Assert.Single(ann.Basic("REDEEM_INVITEs")["INVITE"]!.AsArray());

        int CountFriends() => (int)ann.Ask("C2S_info", """{"fields":["invite"]}""")["data"]!["invite"]!["count"]!;
    }

    [Fact]
    public void Settings_control_the_country_the_ads_and_purchases()
    {
        File.WriteAllText(Path.Combine(home, "server.json"), """{"IDP":40,"ConfirmsPurchases":true}""");
        using var server = new TestServer(home);
        var game = new TestGame(server);
        Assert.Equal("AT", (string)game.Ask("C2S_reg_login", """{"crypt_info":{"uid":"ann"},"info":{"lang":"de_AT"}}""")["data"]!["country"]!);
        Assert.Equal("40", game.Basic("IDP").ToString());

        const string Purchase = """{"purchaseData":"{\"orderId\":\"o1\",\"productId\":\"iap_1\",\"purchaseToken\":\"t1\"}"}""";
        for (var i = 0; i < 2; i++)
            Assert.StartsWith("""{"status":200,"purchase_token":"t1",""", game.Ask("C2S_iap_verify_token", Purchase)["data"]!.ToJsonString());
        Assert.Equal("iap_1", (string)Assert.Single(game.Basic("IAP_items").AsArray())!["id"]!);
        game.Ask("C2S_consume_IAP_item", """{"order_id":"o1","count":1}""");
        Assert.Equal("S2C_consume_IAP_item S2C_info", game.Order);
        game.Ask("C2S_consume_IAP_item", """{"order_id":"o1","count":1}""");
        Assert.Equal("S2C_consume_IAP_item", game.Order);
        Assert.Empty(game.Basic("IAP_items").AsArray());
    }

    [Fact]
    public void Friends_unlock_redemptions_and_broadcasts_reach_only_their_sender()
    {
        using var server = new TestServer();
        server.GameServer.Settings.Friends = [.. Enumerable.Range(0, 6).Select(i => new InventedFriend("f" + i, "Robot", "CODE" + i, 0, 0, i == 0))];
        var ann = server.Login();
        ann.Ask("C2S_preferences", Share);
        JsonNode Slots() => ann.Ask("C2S_info", """{"fields":["SPEC_COIN_records"]}""")["data"]!["SPEC_COIN_records"]!["PP"]!;
        Assert.False((bool)Slots()["switch_open"]!);
        ann.Ask("C2S_update_spec_coin", """{"change":2}""");
        Assert.Null(ann.Ask("C2S_redeem_spec_coin", """{"amount":1}""")["err"]);
        Assert.Equal("Invite more friends first", (string)ann.Ask("C2S_redeem_spec_coin", """{"amount":1}""")["err"]!);
        Assert.Equal((true, 1), ((bool)Slots()["switch_open"]!, (int)Slots()["switch_cnt"]!));

        ann.Ask("C2S_invite_wakeup");
        var commission = ann.Ask("C2S_info", """{"fields":["rank_commision"]}""")["data"]!["rank_commision"]![0]!;
        Assert.Equal("""{"f0":50}""", commission["pending_commission"]!.ToJsonString());
        ann.Ask("C2S_invite_wakeup_collect");
        Assert.Equal("1050", ann.Basic("credit").ToString());

        // Friends fall asleep again after three days.
        for (var day = 1; day <= 3; day++)
        {
            ann.Ask("C2S_invite_wakeup");
            Assert.Equal("You have already claimed this", (string)ann.Ask("C2S_invite_wakeup_collect")["err"]!);
            server.Pass(TimeSpan.FromDays(1));
            ann = server.Login();
        }
        ann.Ask("C2S_invite_wakeup");
        ann.Ask("C2S_invite_wakeup_collect");
        commission = ann.Ask("C2S_info", """{"fields":["rank_commision"]}""")["data"]!["rank_commision"]![0]!;
        Assert.Equal(("1100", 100), (ann.Basic("credit").ToString(), (int)commission["commission"]!));

        var bob = server.Login("bob");
        Assert.Null(bob.Ask("C2S_invited", """{"code":"code3"}""")["err"]);
        ann.Received.Clear();
        Assert.Equal("hello", (string)bob.Ask("C2S_broadcast", """{"msg":{"def":"hello"}}""")["data"]!["msg"]!["def"]!);
        Assert.Empty(ann.Received);
    }

    [Fact]
    public void A_lost_file_is_restored_from_its_backup_and_a_lost_player_is_notified()
    {
        for (var start = 0; start < 2; start++)
        {
            using var server = new TestServer(home);
            server.Login().Ask("C2S_update_credit", """{"change":5}""");
        }
        foreach (var file in Directory.GetFiles(home, "server.db*"))
            Assert.True(OperatingSystem.IsWindows() || File.GetUnixFileMode(file) == (UnixFileMode.UserRead | UnixFileMode.UserWrite), file);
        File.WriteAllText(Path.Combine(home, "server.db"), "");

        using var later = new TestServer(home);
        var known = later.Login();
        AssertTold(known, "A file of the game was damaged: some of your progress may be missing");
        Assert.Equal("1005", known.Basic("credit").ToString());
        var stranger = new TestGame(later);
        stranger.Ask("C2S_reg_login", """{"crypt_info":{"uid":"bob"}}""");
        AssertTold(stranger, "Your earlier data was not found: your balances begin anew");
    }

    [Fact]
    public void A_repair_that_was_killed_before_its_last_step_is_completed()
    {
        using (var server = new TestServer(home))
            server.Login().Ask("C2S_update_credit", """{"change":5}""");
        File.Move(Path.Combine(home, "server.db"), Path.Combine(home, "server.db.new"));
        using var later = new TestServer(home);
        Assert.Equal("1005", later.Login().Basic("credit").ToString());
    }

    /// <summary>The files of a running server are those that a killed one leaves.</summary>
    [Fact]
    public void A_home_folder_can_be_copied_over_that_of_a_killed_server()
    {
        var target = Directory.CreateDirectory(Path.Combine(home, "target")).FullName;
        using (var server = new TestServer(home))
        {
            server.Login().Ask("C2S_update_credit", """{"change":5}""");
            Copy();
            server.Login().Ask("C2S_update_credit", """{"change":10}""");
        }
        Copy();
        using var later = new TestServer(target);
        Assert.Equal("1015", later.Login().Basic("credit").ToString());

        void Copy()
        {
            foreach (var file in Directory.GetFiles(home))
                File.Copy(file, Path.Combine(target, Path.GetFileName(file)), overwrite: true);
        }
    }

    [Fact]
    public void A_player_is_warned_while_nothing_can_be_saved_and_loses_nothing()
    {
        var folder = Path.Combine(home, "folder");
        File.WriteAllText(folder, "in the way");
        using var server = new TestServer(folder);
        Assert.StartsWith("Your progress cannot be saved", (string)server.Login().Received[1]["data"]!["msg"]!["def"]!);
        File.Delete(folder);
        server.Pass(TimeSpan.FromMinutes(1));
        using var kept = new StoreFile(folder).Open().Store;
        Assert.NotNull(kept.ReadPlayer("ann"));
    }

    /// <summary>Simulates a disk that rejects writes: a folder has the name of the write-ahead log.</summary>
    [Fact]
    public void A_start_on_a_full_disk_loses_nothing_and_the_next_change_saves_all()
    {
        using (var server = new TestServer(home))
            server.Login().Ask("C2S_update_credit", """{"change":5}""");
        var log = Path.Combine(home, "server.db-wal");
        File.Delete(log);
        var inTheWay = Directory.CreateDirectory(log);

        using var later = new TestServer(home);
        var ann = later.Login();
        AssertTold(ann, later.GameServer.Settings.Errors.NotKept);
        ann.Ask("C2S_update_credit", """{"change":10}""");
        inTheWay.Delete();
        ann.Ask("C2S_update_credit", """{"change":100}""");
        using var other = new TestServer(home);
        Assert.Equal("1115", other.Login().Basic("credit").ToString());
    }

    [Fact]
    public void Players_cannot_log_in_until_their_file_is_readable()
    {
        for (var start = 0; start < 2; start++)
        {
            using var server = new TestServer(home);
            server.Login().Ask("C2S_update_credit", """{"change":5}""");
        }
        using (var file = File.OpenWrite(Path.Combine(home, "server.db")))
            file.Write(new byte[100]);
        var inTheWay = Directory.CreateDirectory(Path.Combine(home, "server.db.new"));

        using var later = new TestServer(home);
        foreach (var known in (string[])["\"uid\":\"ann\"", $"\"aid\":\"{new string('a', 32)}\""])
            Assert.Equal("RELOGIN MUST DELAY", (string)new TestGame(later).Ask("C2S_reg_login", $$$"""{"crypt_info":{{{{known}}}}}""")["err"]!);
        Assert.Null(new TestGame(later).Ask("C2S_reg_login")["err"]);
        inTheWay.Delete();
        later.Pass(TimeSpan.FromMinutes(1));
        Assert.Equal("1005", later.Login().Basic("credit").ToString());
    }

    [Fact]
    public void Programs_that_only_log_in_cannot_fill_the_disk()
    {
        var key = new string('k', 32);
        using var server = new TestServer(home, owner: new Owner(key, null));
        var owner = (string)new TestGame(server).Ask("C2S_reg_login", $$$"""{"crypt_info":{"aid":"{{{key}}}"}}""")["data"]!["uid"]!;
        server.Login().Ask("C2S_preferences", """{"maxScore":1}""");
        for (var i = 0; i < 600; i++)
            server.Login("p" + i);
        Assert.InRange(server.GameServer.Store.CountPlayers(), 2, 500);
        Assert.All(["ann", owner], uid => Assert.NotNull(server.GameServer.Store.ReadPlayer(uid)));
    }

    [Fact]
    public void An_unreadable_file_is_set_aside_and_no_text_of_a_player_is_logged()
    {
        File.WriteAllText(Path.Combine(home, "server.db"), new string('x', 5000));
        using var server = new TestServer(home);
        var game = server.Login();
        game.Ask("C2S_set_personal", """{"email":"me@play.example","mobile":"5550100"}""");
        game.Ask("C2S_redeem", """{"id":"me@play.example","mobile":"5550100"}""");
        game.Session.Receive("""{"type":"me@play.example"}""");
        game.Session.Receive("5550100 me@play.example");
        Assert.Equal(4, server.Logged.Count);
        Assert.DoesNotContain(server.Logged, line => line.Contains("me@") || line.Contains("555"));
        Assert.Equal(new string('x', 5000), File.ReadAllText(Path.Combine(home, "server.db.unreadable")));
    }

    [Fact]
    public void A_damaged_page_affects_few_players_and_locks_none_out()
    {
        const int Players = 100;
        using (var server = new TestServer(home))
            for (var i = 1; i <= Players; i++)
                server.Login("p" + i).Ask("C2S_preferences", $$"""{"maxScore":{{i}}}""");
        using (var file = File.OpenWrite(Path.Combine(home, "server.db")))
        {
            file.Position = file.Length / 2 / 4096 * 4096;
            file.Write(new byte[4096]);
        }

        using var later = new TestServer(home);
        var kept = Enumerable.Range(1, Players).Count(i =>
            (int?)new TestGame(later).Ask("C2S_reg_login", $$$"""{"crypt_info":{"uid":"p{{{i}}}"}}""")["data"]!["preferences"]?["maxScore"] == i);
        Assert.InRange(kept, Players * 3 / 4, Players);
    }

    [Theory]
    [InlineData("""{"GiftsSwitch":false,"Conf":{"ad_cnt":7}}""", false, 7, 0)]
    [InlineData("""{"giftsSwitch":false,"conf":{"ad_cnt":7},"Giftswitch":true}""", false, 7, 1)]
    [InlineData("""{"GiftsSwitch":false,"Conf":{"reward":5}}""", true, 3, 1)]
    [InlineData("""{"Raffle":{"Pol":5}}""", true, 3, 1)]
    public void The_home_folder_can_change_a_setting_but_not_break_the_server(string text, bool gifts, int videos, int complaints)
    {
        File.WriteAllText(Path.Combine(home, "server.json"), text);
        var log = new List<string>();
        var settings = ServerSettings.Load(home, log.Add);
        Assert.Equal(complaints, log.Count);
        Assert.Equal((gifts, videos, 4), (settings.GiftsSwitch, (int)settings.Conf["ad_cnt"]!, settings.Conf["reward"]!.AsArray().Count));
    }

    [Fact]
    public void The_server_reads_every_shipped_setting() =>
        Assert.Equal([], ServerSettings.FindUnread(ServerContent.Read("Server/settings.json").AsObject(), ServerSettings.Load()));

    private static void AssertTold(TestGame game, string text) =>
        Assert.Contains(text, game.Received.Select(static heard => (string?)heard["data"]?["msg"]?["def"]));
}
