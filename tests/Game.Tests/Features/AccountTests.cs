using Quillmoor.Headless;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class AccountTests : IDisposable
{
    private readonly List<string> heard = [];
    private HeadlessGame game = new HeadlessGame().StartToLobby();

    private static CommonUtil Account => CommonUtil.Instance;

    public void Dispose() => game.Dispose();

    [Fact]
    public void No_account_is_sent_to_a_server_on_another_computer()
    {
        using var game = new HeadlessGame(values: new Dictionary<string, string> { ["server"] = "wss://play.example/" }).Start();
        Assert.Equal("ONLY ON THIS COMPUTER", AccountRules.FindFault("me", "me"));
    }

    [Fact]
    public void An_update_of_the_server_changes_only_the_fields_that_it_contains()
    {
        Tell("""{"basic":{"USD":2.5,"gifts_switch":true},"personal":{"nick":"Ann"}}""");
        CtrlDispatcher.Instance.AddListener(CtrlMsg.GiftsSwitchChanged, () => heard.Add("gifts"));
        CtrlDispatcher.Instance.AddListener(CtrlMsg.InfoUpdated, () => heard.Add("info"));
        Tell("""{"basic":{"gifts_switch":false}}""");
        Tell("""{"basic":{"gifts_switch":false}}""");
        Tell("{}");
        Assert.Equal((2.5, false, "Ann"), (Account.GetInfo().basic!.USD, Account.IsGiftsOn(), Account.GetDisplayName()));
        Assert.Equal(["gifts", "info", "info", "info"], heard);
    }

    [Fact]
    public void The_time_away_is_dispatched_after_a_pause_and_at_the_next_start()
    {
        CtrlDispatcher.Instance.AddListener(CtrlMsg.AwayTime, seconds => heard.Add($"{seconds}"));
        game.Host.Run.Scene.SendPause(true);
        game.Advance(125);
        Assert.False(Account.IsLongOffline());
        game.Host.Run.Scene.SendPause(false);
        game.Advance(1);
        Assert.Equal(["125"], heard);

        var later = game.Host.UtcNow.AddHours(1);
        game.Dispose();
        game = new HeadlessGame(game.Home, start: later).Start();
        CtrlDispatcher.Instance.AddListener(CtrlMsg.AwayTime, seconds => heard.Add($"{seconds / 60} minutes"));
        Assert.True(game.Host.AdvanceUntil(static () => NetState.Instance.IsMainSceneShown));
        Assert.Equal(["125", "60 minutes"], heard);
    }

    [Theory]
    [InlineData(0.4, 30, false, 0)]
    [InlineData(20, 30, false, 1)]
    [InlineData(20, 0, true, 0)]
    public void A_long_wait_shows_a_spinner_and_ends_at_its_timeout(double seconds, double limit, bool isOpen, int timeouts)
    {
        var ended = 0;
        AppFacade.ShowWaitingTimeout(limit, () => ended++);
        game.Advance(0.45);
        Assert.False(game.Screen<GameLoadingUI>()!.Panel.Spinner.Visible);
        if (seconds < 0.5)
            AppFacade.HideWaiting();
        game.Advance(seconds);
        Assert.Equal((isOpen, timeouts), (game.Screen<GameLoadingUI>()?.Panel.Spinner.Visible == true, ended));
    }

    private void Tell(string data)
    {
        WSNetMgr.Instance.ReceiveProtoMsg($$"""{"type":"{{nameof(S2C_info)}}","data":{{data}}}""");
        game.Advance(0.1);
    }
}
