namespace Quillmoor.Tests;

public sealed class TimeTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();

    public void Dispose() => host.Dispose();

    [Fact]
    public void Server_time_ignores_changes_of_the_system_clock()
    {
        var time = TimeMgr.Instance;
        var server = time.GetLocalTimestamp() - 120;
        time.SyncServerTime(server);
        host.Start = host.Start.AddDays(-1);
        host.Advance(2.5);
        Assert.Equal((server + 2, 58), (time.GetServerTimestamp(), time.GetRemainingSeconds(server + 60)));
        Assert.Equal([0, 1, 2], new long[] { server - 10, server + 3, server + 86405 }.Select(time.GetRemainingDays));
    }

    [Fact]
    public void Times_are_formatted_in_the_players_time_zone()
    {
        host.Zone = TimeZoneInfo.CreateCustomTimeZone("test", TimeSpan.FromHours(1), "test", "test", "test",
        [
            TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1),
                TimeZoneInfo.TransitionTime.CreateFixedDateRule(new DateTime(1, 1, 1, 2, 0, 0), 3, 28),
                TimeZoneInfo.TransitionTime.CreateFixedDateRule(new DateTime(1, 1, 1, 3, 0, 0), 10, 28)),
        ]);
        Assert.Equal("2021/11/03 18:20:07", TimeMgr.FormatTimestampDateTime(1635960007));
        Assert.Equal("2021/07/03 19:20:07", TimeMgr.FormatTimestampDateTime(1635960007 - 123 * 86400));
        Assert.Equal(1635960007, TimeMgr.DateTimeToTimestamp(TimeMgr.TimestampToDateTime(1635960007)));
        Assert.Equal(("27:46:40", 2), (TimeMgr.FormatHms(100000), TimeMgr.MonthsBetween("20211130", "20220101")));
        Assert.Equal(["0", "00:00", "01:15", "01:15"], new[] { -1, 3600, 75, 3675 }.Select(static seconds => TimeMgr.FormatCountdown(seconds)));
    }
}
