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
    public void Logins_and_days_are_counted_but_no_reconnect()
    {
        using var server = new TestServer();
        var game = new TestGame(server);
        (int, int) Login(string who, bool again)
        {
            var data = game.Ask("C2S_reg_login", $$"""{"crypt_info":{{who}},"relogin":{{(again ? "true" : "false")}}}""")["data"]!;
            return ((int)data["login_cnt"]!, (int)data["login_days"]!);
        }

        Assert.Equal((1, 1), Login("""{"uid":"ann","aid":"phone"}""", again: false));
        Assert.Equal((1, 1), Login("""{"uid":"ann"}""", again: true));
        server.Pass(TimeSpan.FromHours(12));
        Assert.Equal((2, 2), Login("""{"aid":"phone"}""", again: false));
        Assert.Equal((1, 1), Login("""{"uid":"../ann","aid":"*"}""", again: false));
    }

    [Fact]
    public void The_configuration_comes_only_to_a_game_that_lacks_it()
    {
        using var server = new TestServer();
        var game = new TestGame(server);
        var first = game.Ask("C2S_reg_login")["data"]!;
        Assert.NotNull(first["conf"]);
        Assert.Null(game.Ask("C2S_reg_login", $$"""{"conf_hash":"{{first["conf_hash"]}}"}""")["data"]!["conf"]);
    }
}
