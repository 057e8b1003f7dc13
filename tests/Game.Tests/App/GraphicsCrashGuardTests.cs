using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class GraphicsCrashGuardTests
{
    private readonly string home = TemporaryFolder.Create();

    [Fact]
    public void A_driver_that_crashes_two_starts_in_a_row_is_not_used_for_a_day()
    {
        var now = new DateTimeOffset(Directory.GetLastWriteTimeUtc(home));
        Crash(now);
        Assert.False(new GraphicsCrashGuard(home, now).IsBlocked);
        Crash(now);
        var blocked = new GraphicsCrashGuard(home, now);
        blocked.End();
        Assert.True(new GraphicsCrashGuard(home, now).IsBlocked);
        Assert.False(new GraphicsCrashGuard(home, now.AddDays(2)).IsBlocked);

        blocked.Unblock();
        blocked.Begin();
        Assert.True(new GraphicsCrashGuard(home, now).IsBlocked);
        for (var frame = 0; frame < 60; frame++)
            blocked.CountFrame();
        Assert.False(new GraphicsCrashGuard(home, now).IsBlocked);
    }

    [Fact]
    public void A_normal_exit_does_not_count_as_a_crash()
    {
        var now = new DateTimeOffset(Directory.GetLastWriteTimeUtc(home));
        for (var start = 0; start < 3; start++)
        {
            var guard = new GraphicsCrashGuard(home, now);
            guard.Begin();
            guard.End();
        }
        Assert.False(new GraphicsCrashGuard(home, now).IsBlocked);
    }

    private void Crash(DateTimeOffset now) => new GraphicsCrashGuard(home, now).Begin();
}
