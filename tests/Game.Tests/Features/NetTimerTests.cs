/*
 * Runs countdowns through restarts, lost connections and changes while they run. NetTimerCtrl adds
 * and alters them, and NetTimerModel tells how many run locally and how many on the server. Start
 * replaces the game with one that opens later from the same home folder. The list ended outlives
 * these restarts, so it records the tags in the order in which the countdowns ended over a whole
 * test.
 */
using Quillmoor.Headless;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class NetTimerTests : IDisposable
{
    private readonly List<string> ended = [];
    private HeadlessGame game = new();

    /// <summary>
    /// Going through Start gives the first game its listeners too. The game made by the field
    /// serves only for its home folder and clock.
    /// </summary>
    public NetTimerTests() => Start(seconds: 0);

    private static NetTimerModel Timers => ModuleMgr.Instance.GetModel<NetTimerModel>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Short_countdowns_run_locally_and_long_ones_on_the_server_even_while_the_game_is_closed()
    {
        Add("short", 5, outlineRun: false);
        Add("stored", 40, outlineRun: true);
        Add("long", 120, outlineRun: true);
        Assert.Equal((2, 1), (Timers.LocalCount, Timers.ServerCount));
        game.Advance(10);
        Assert.Equal(["short"], ended);

        // The stored countdown has run 10 seconds and gains 20 while closed and 2 inside Start.
        // After 3 more it stands at 35 of 40, and the next 10 seconds end it.
        Start(seconds: 20);
        game.Advance(3);
        Assert.Equal(["short"], ended);
        game.Advance(10);
        Assert.Equal(["short", "stored"], ended);

        Start(seconds: 200);
        game.Advance(2);
        Assert.Equal(["short", "stored", "long"], ended);
        Assert.Equal((0, 0), (Timers.LocalCount, Timers.ServerCount));
    }

    [Fact]
    public void A_countdown_can_be_changed_while_it_runs()
    {
        var local = Add("local", 5, outlineRun: false);
        var server = Add("server", 120, outlineRun: true);
        // Both changes leave 10 seconds in total: 5 + 5 and 120 - 110. Nothing may end after 8
        // seconds, and both must have ended after 11. The shortened one becomes local.
        Assert.True(NetTimerCtrl.Instance.ExtendTimer(local.id, 5));
        Assert.True(NetTimerCtrl.Instance.ExtendTimer(server.id, -110));
        Assert.True(server.isLocal);
        game.Advance(8);
        Assert.Empty(ended);
        game.Advance(3);
        Assert.Equal(["local", "server"], ended);
        Assert.False(NetTimerCtrl.Instance.ExtendTimer(local.id, 5));
    }

    [Fact]
    public void A_countdown_moved_back_from_the_server_survives_a_restart_and_a_deleted_one_never_ends()
    {
        var server = Add("server", 120, outlineRun: true);
        Assert.True(NetTimerCtrl.Instance.ExtendTimer(server.id, -110));
        NetTimerCtrl.DeleteTimer(Add("local", 5, outlineRun: true).id!);
        NetTimerCtrl.DeleteTimer(Add("long", 120, outlineRun: true).id!);
        // These two are due at the same moment. The listener of the first deletes the second,
        // which must then not end, although its time is up.
        Add("deleting", 2, outlineRun: false);
        var together = Add("short", 2, outlineRun: false);
        NetTimerDispatcher.Instance.AddListener("deleting", _ => NetTimerCtrl.DeleteTimer(together.id!));
        game.Advance(3);

        Start(seconds: 200);
        game.Advance(2);
        Assert.Equal(["server"], ended);
    }

    [Fact]
    public void A_message_that_is_lost_with_the_connection_does_not_delay_a_countdown()
    {
        Add("long", 90, outlineRun: true);
        game.Advance(60);
        // The connection drops right after this countdown is added, so the message about it may
        // never arrive. The two are due at 90 and 121 seconds, and the test runs to 134.5.
        Add("server", 61, outlineRun: true);
        game.SetServerReachable(false);
        game.Advance(29.5);
        game.SetServerReachable(true);
        game.Advance(45);
        Assert.Equal(["long", "server"], ended);
    }

    /// <summary>Changes made during a lost connection apply, even if the server ends its timer meanwhile.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(70)]
    public void Changes_to_countdowns_during_a_lost_connection_apply(double secondsAway)
    {
        // All three start with 100 seconds and change at second 36. One is deleted, one is now due
        // at 50 and one at 200. With 4 seconds away the connection returns before the server's own
        // timers end, with 70 only after that. At second 186 the extended one must still be
        // running.
        var deleted = Add("short", 100, outlineRun: true);
        var shortened = Add("long", 100, outlineRun: true);
        var extended = Add("server", 100, outlineRun: true);
        game.Advance(35);
        game.SetServerReachable(false);
        game.Advance(1);
        NetTimerCtrl.DeleteTimer(deleted.id!);
        Assert.True(NetTimerCtrl.Instance.ExtendTimer(shortened.id, -50));
        Assert.True(NetTimerCtrl.Instance.ExtendTimer(extended.id, 100));
        game.Advance(secondsAway);
        game.SetServerReachable(true);
        game.Advance(150 - secondsAway);
        Assert.Equal(["long"], ended);
        Assert.InRange(extended.elapsed, 184, 190);
        game.Advance(20);
        Assert.Equal(["long", "server"], ended);
    }

    [Fact]
    public void A_countdown_ends_even_if_the_server_refuses_it_or_a_listener_fails()
    {
        NetTimerDispatcher.Instance.AddListener("failing", static _ => throw new InvalidOperationException());
        // Five failures in a row, one each second, must not stop the countdown that is due at
        // second 6.
        for (var seconds = 1; seconds <= 5; seconds++)
            Add("failing", seconds, outlineRun: false);
        Add("local", 6, outlineRun: false);
        // The server refuses a message with this much data, so the game itself has to end the
        // countdown after 70 seconds.
        NetTimerCtrl.Instance.AddTimer(70, new() { tag = "server", data = new string('x', 11_000) }, outlineRun: true);
        game.Advance(7);
        Assert.Equal(["local"], ended);
        game.Advance(65);
        Assert.Equal(["local", "server"], ended);
    }

    [Fact]
    public void A_countdown_that_pauses_while_the_game_is_closed_continues_afterwards()
    {
        Add("local", 30, outlineRun: false);
        game.Advance(20);
        Start(seconds: 100);
        Assert.Empty(ended);
        // The 100 seconds away do not count: 20 + 2 + 11 = 33 passes the 30 needed.
        game.Advance(11);
        Assert.Equal(["local"], ended);
    }

    /// <summary>
    /// Time away is added to the 10 seconds already run: 10 + 30 = 40. With 100 away the sum of 110
    /// is cut to 61, one second past the timeout. Without outlineRun the value stays 10.
    /// </summary>
    [Theory]
    [InlineData(true, 30, 40)]
    [InlineData(true, 100, 61)]
    [InlineData(false, 30, 10)]
    public void A_stored_countdown_advances_by_the_time_away_only_if_it_runs_while_the_game_is_closed(bool outlineRun, int secondsAway, int elapsed)
    {
        var timer = new NetTimerData { id = "any", isLocal = true, outlineRun = outlineRun, startTimeStamp = TimeMgr.Instance.ServerTime - secondsAway, timeout = 60, elapsed = 10 };
        PlayerDataMgr.Instance.netTimers[timer.id] = timer;
        Timers.LoadLocalTimers();
        Assert.Equal(elapsed, timer.elapsed);
    }

    private static NetTimerData Add(string tag, int timeout, bool outlineRun) => NetTimerCtrl.Instance.AddTimer(timeout, new() { tag = tag }, outlineRun)!;

    private void Start(double seconds)
    {
        // The time is taken from the old host before it is disposed, and the new game starts that
        // many seconds later.
        var now = game.Host.UtcNow.AddSeconds(seconds);
        game.Dispose();
        game = new HeadlessGame(game.Home, start: now).Start();
        // The new game needs its listeners again. Tags outside this list, such as "deleting" and
        // "failing", are not recorded.
        foreach (var tag in new[] { "short", "stored", "long", "local", "server" })
            NetTimerDispatcher.Instance.AddListener(tag, data => ended.Add(data.tag!));
        // These 2 seconds count towards every countdown that is carried over from the game before.
        game.Advance(2);
    }
}
