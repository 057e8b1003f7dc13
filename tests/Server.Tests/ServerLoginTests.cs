using System.Text.Json.Nodes;
using Quillmoor.LocalServer;
using Xunit;

namespace Quillmoor.Tests;

public sealed class ServerLoginTests
{
    [Fact]
    public void Only_a_heartbeat_is_answered_before_the_login()
    {
        using var server = new TestServer();
        var game = new TestGame(server);
        Assert.Equal(server.Now.ToUnixTimeSeconds(), (long)game.Ask("C2S_heartbeat")["data"]!["time"]!);
        Assert.Equal("S2C_unlogined", (string)game.Ask("C2S_info")["type"]!);
    }

    [Fact]
    public void Logins_and_days_are_counted_but_reconnects_are_not()
    {
        using var server = new TestServer();
        var game = new TestGame(server);
        (int, int) Login(string who, bool again)
        {
            var data = game.Ask("C2S_reg_login", $$"""{"crypt_info":{{who}},"relogin":{{(again ? "true" : "false")}}}""")["data"]!;
            return ((int)data["login_cnt"]!, (int)data["login_days"]!);
        }

        Assert.Equal((1, 1), Login("""{"uid":"ann"}""", again: false));
        Assert.Equal((1, 1), Login("""{"uid":"ann"}""", again: true));
        server.Pass(TimeSpan.FromHours(12));
        Assert.Equal((2, 2), Login("""{"uid":"ann"}""", again: false));
        Assert.Equal((1, 1), Login("""{"uid":"../ann","aid":"*"}""", again: false));
    }

    /// <summary>Ann's key is the time of her first start, as in earlier versions.</summary>
    [Fact]
    public void Only_a_key_that_cannot_be_guessed_opens_an_account()
    {
        using var server = new TestServer();
        var key = new string('a', 32);
        string Login(string uid, string aid) => ServerLoginTests.Login(server, uid, aid);

        Assert.Equal("ann", Login("ann", "1767225600"));
        Assert.NotEqual("ann", Login("", "1767225600"));
        Assert.Equal("ann", Login("ann", key));
        Assert.Equal("ann", Login("", key));
        Assert.NotEqual("ann", Login("ann", ""));
        Assert.NotEqual("ann", Login("ann", new string('b', 32)));
        Assert.Equal("ann", Login("ann", key));
    }

    /// <summary>Ann's account has no key yet. Later her game loses its files, and with them key and uid.</summary>
    [Fact]
    public void The_owner_of_the_server_keeps_the_account()
    {
        var home = Directory.CreateTempSubdirectory("quillmoor-").FullName;
        var (key, newKey, lastKey) = (new string('a', 32), new string('b', 32), new string('d', 32));
        using (var server = new TestServer(home))
            server.Login("ann");
        using (var server = new TestServer(home, owner: new Owner(key, "ann")))
        {
            Assert.NotEqual("ann", Login(server, "ann", new string('c', 32)));
            Assert.Equal("ann", Login(server, "ann", key));
        }
        using (var server = new TestServer(home, owner: new Owner(newKey, null)))
        {
            Assert.Equal("ann", Login(server, "", newKey));
            Assert.NotEqual("ann", Login(server, "ann", key));
        }
        using (var server = new TestServer(home, owner: new Owner(lastKey, "unknown")))
            Assert.Equal("ann", Login(server, "unknown", lastKey));
        Directory.Delete(home, recursive: true);
    }

    [Fact]
    public void The_configuration_is_sent_only_if_the_game_does_not_have_it()
    {
        using var server = new TestServer();
        var game = new TestGame(server);
        var first = game.Ask("C2S_reg_login")["data"]!;
        Assert.NotNull(first["conf"]);
        Assert.Null(game.Ask("C2S_reg_login", $$"""{"conf_hash":"{{first["conf_hash"]}}"}""")["data"]!["conf"]);
    }

    [Fact]
    public void A_login_can_be_refused_for_a_test_and_a_failed_one_ends_the_connection()
    {
        var settings = ServerSettings.Load();
        settings.LoginRefusal = new LoginRefusal("RELOGIN MUST DELAY", new JsonObject { ["must_delay"] = 30 });
        using var strict = new TestServer(settings: settings);
        var delayed = new TestGame(strict);
        Assert.Equal(
            """{"id":1,"type":"S2C_reg_login","err":"RELOGIN MUST DELAY","data":{"must_delay":30}}""",
            delayed.Ask("C2S_reg_login").ToJsonString());

        using var server = new TestServer();
        var failed = new TestGame(server);
        Assert.Equal("Server error", (string)failed.Ask("C2S_reg_login", """{"crypt_info":5}""")["err"]!);
        Assert.Equal((false, true), (delayed.IsClosed, failed.IsClosed));
    }

    /// <summary>Returns the uid of the account that the server opens.</summary>
    private static string Login(TestServer server, string uid, string aid) =>
        (string)new TestGame(server).Ask("C2S_reg_login", $$$"""{"crypt_info":{"uid":"{{{uid}}}","aid":"{{{aid}}}"}}""")["data"]!["uid"]!;
}
