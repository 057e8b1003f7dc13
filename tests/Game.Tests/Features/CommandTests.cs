using Quillmoor.Headless;
using Quillmoor.LocalServer;
using Xunit;

namespace Quillmoor.Tests;

public sealed class CommandTests
{
    [Fact]
    public void Commands_open_screens_or_name_the_switch_that_is_off()
    {
        using var game = new HeadlessGame(isDev: true).StartToLobby();
        Assert.Equal("Asked to open", GMMgr.Instance.ExecuteCommand("feedback", ""));
        Assert.Contains("isOpenRedeem=true", (string)GMMgr.Instance.ExecuteCommand("redeem", "")!);
        Assert.NotNull(game.Screen<FeedBackUI>());
    }

    [Fact]
    public void The_result_of_a_purchase_names_the_delivered_goods()
    {
        var settings = ServerSettings.Load();
        settings.ConfirmsPurchases = true;
        using var game = new HeadlessGame(isDev: true, settings: settings).StartToLobby();
        var order = GMMgr.Instance.ExecuteCommand("buy", "1002")!;
        game.Advance(2);
        Assert.Equal("Came: 1 x iap_debug_party_pass", order.ToString());
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData("apart a b", "apart|a|b")]
    [InlineData("joined  a  b", "joined a b")]
    [InlineData(" joined a", null)]
    [InlineData("count", 3)]
    public void The_first_word_of_a_line_selects_the_command(string line, object? expected)
    {
        using var game = new HeadlessGame(isDev: true).StartToLobby();
        var commands = new GMMgr();
        commands.RegisterHolder(GMMgr.GameGroup, typeof(TestCommands));
        commands.Init();
        Assert.Equal(expected, commands.ExecuteCommand(line));
        Assert.Equal("a|b", commands.ExecuteCommand("apart", " a   b"));
        Assert.Equal(["joined", "apart", "count", "silent"], commands.GetCommandsByType(GMMgr.GameGroup).Select(static command => command.CmdKey));
        Assert.Null(commands.ExecuteCommand("silent"));
        Assert.Equal(2, game.Errors.Count(static line => line.Contains("is not a valid command")));
        Assert.Equal(expected == null, game.Errors.Contains("[GMMgr]找不到该命令: "));
    }

    [Fact]
    public void A_release_build_has_no_commands()
    {
        using var game = new HeadlessGame().StartToLobby();
        Assert.Empty(GMMgr.Instance.GetAllCommands());
    }

    private static class TestCommands
    {
        [GMCommand("", "", "joined")]
        public static string Join(string[] values) => string.Join('|', values);

        [GMCommand("", "", "apart", 1)]
        public static string Part(string[] values) => string.Join('|', values);

        [GMCommand("", "", "count")]
        public static int Count() => 3;

        [GMCommand("", "", "silent")]
        public static void BeSilent() { }

        [GMCommand("", "", "silent")]
        public static string TakeItsKey() => "another";

        [GMCommand("", "", "number")]
        public static string TakeNumber(int number) => $"{number}";

        public static string NoCommand() => "";
    }
}
