using System.Collections;
using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class RoutineTests
{
    private sealed class Host : Component;

    [Fact]
    public async System.Threading.Tasks.Task An_await_after_the_end_of_a_game_does_not_wait_for_its_loop()
    {
        var host = TestHost.Create();
        host.Advance(0.1);
        host.Dispose();
        await System.Threading.Tasks.Task.Yield();
        Assert.False(System.Threading.SynchronizationContext.Current is MainThreadQueue);
    }

    [Fact]
    public void Waits_follow_their_clock_and_a_failing_routine_does_not_stop_others()
    {
        using var host = TestHost.Create();
        var owner = new SceneObject("owner").Add<Host>();
        var seen = new List<string>();
        owner.StartRoutine(Steps(seen));
        owner.StartRoutine(Broken());
        Assert.Equal(["first"], seen);

        host.Run.Clock.TimeScale = 0;
        host.Advance(2);
        Assert.Equal(["first", "unscaled"], seen);

        host.Run.Clock.TimeScale = 1;
        host.Advance(1.1);
        Assert.Equal(["first", "unscaled", "scaled", "inner", "end"], seen);
        Assert.Single(host.Lines, line => line.Kind == LogKind.Exception);
    }

    [Fact]
    public void Short_waits_in_a_row_take_no_longer_than_their_sum()
    {
        using var host = TestHost.Create();
        var ended = 0.0;
        new SceneObject("owner").Add<Host>().StartRoutine(Count());
        host.Advance(3);
        Assert.InRange(ended, 2.09, 2.12);

        IEnumerator Count()
        {
            for (var i = 0; i < 30; i++)
                yield return new WaitSeconds(0.07);
            ended = host.Run.Clock.Time;
        }
    }

    [Fact]
    public void A_routine_ends_with_its_object()
    {
        using var host = TestHost.Create();
        var item = new SceneObject("owner");
        var seen = new List<string>();
        item.Add<Host>().StartRoutine(Steps(seen));
        item.Destroy();
        host.Advance(5);
        Assert.Equal(["first"], seen);
        Assert.False(item.IsAlive);
    }

    [Fact]
    public void A_routine_that_destroys_its_own_object_runs_to_its_next_wait_and_cleans_up_once()
    {
        using var host = TestHost.Create();
        var item = new SceneObject("owner");
        var seen = new List<string>();
        item.Add<Host>().StartRoutine(EndItself());
        host.Advance(0.1);
        Assert.Equal(["on", "clean"], seen);

        IEnumerator EndItself()
        {
            try
            {
                item.DestroyNow();
                seen.Add("on");
                yield return null;
                seen.Add("after the wait");
            }
            finally
            {
                seen.Add("clean");
            }
        }
    }

    private static IEnumerator Steps(List<string> seen)
    {
        seen.Add("first");
        yield return new WaitSeconds(1, unscaled: true);
        seen.Add("unscaled");
        yield return new WaitSeconds(1);
        seen.Add("scaled");
        yield return Inner(seen);
        seen.Add("end");
    }

    private static IEnumerator Inner(List<string> seen)
    {
        yield return null;
        seen.Add("inner");
    }

    private static IEnumerator Broken()
    {
        yield return null;
        throw new InvalidOperationException("broken on purpose");
    }
}
