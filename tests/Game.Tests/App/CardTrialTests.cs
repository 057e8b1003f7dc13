using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class CardTrialTests
{
    [Fact]
    public void A_graphics_card_whose_driver_ended_the_program_is_left_alone_for_some_days()
    {
        var home = TemporaryFolder.Create();
        var now = new DateTimeOffset(Directory.GetLastWriteTimeUtc(home));
        new CardTrial(home, now).Begin();
        var next = new CardTrial(home, now);
        Assert.True(next.HasFailed);
        Assert.False(new CardTrial(home, now.AddDays(8)).HasFailed);
        next.Begin();
        for (var frame = 0; frame < 60; frame++)
            next.CountFrame();
        Assert.False(new CardTrial(home, now).HasFailed);
    }
}
