using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class TweenTests
{
    [Fact]
    public void A_sequence_runs_its_parts_in_order_and_repeats_its_callbacks_in_each_loop()
    {
        using var host = TestHost.Create();
        var tweens = host.Run.Tweens;
        var (place, calls) = (0f, new List<string>());
        var move = tweens.Sequence()
            .Append(tweens.To(() => place, value => place = value, 10, 1).Then(() => calls.Add("there")))
            .AppendWait(0.5)
            .AppendCall(() => calls.Add("end"));
        move.Loop(2).Then(() => calls.Add("over"));

        host.Advance(1.25);
        Assert.Equal((10, 1), (place, calls.Count));
        host.Advance(0.75);
        Assert.InRange(place, 4.7f, 5.3f);
        host.Advance(2);
        Assert.Equal(["there", "end", "there", "end", "over"], calls);
        Assert.Equal((10, false), (place, move.IsRunning));
    }

    [Fact]
    public void A_sequence_can_loop_back_and_forth()
    {
        using var host = TestHost.Create();
        var tweens = host.Run.Tweens;
        var (x, y) = (0f, 0f);
        var move = tweens.Sequence()
            .Append(tweens.To(() => x, value => x = value, 10, 1))
            .Append(tweens.To(() => y, value => y = value, 10, 1));
        move.Loop(2, backAndForth: true);

        host.Advance(2.5);
        Assert.Equal(10, x);
        Assert.InRange(y, 4.7f, 5.3f);
        host.Advance(1);
        Assert.InRange(x, 4.7f, 5.3f);
        Assert.Equal(0, y);
        move.Kill(complete: true);
        Assert.Equal((0, 0), (x, y));
    }

    [Fact]
    public void A_sequence_runs_no_callback_after_one_that_kills_it()
    {
        using var host = TestHost.Create();
        var (move, calls) = (host.Run.Tweens.Sequence(), 0);
        move.AppendCall(() => move.Kill()).AppendCall(() => calls++).Then(() => calls++);
        host.Advance(0.1);
        Assert.Equal(0, calls);
    }

    [Fact]
    public void A_long_frame_does_not_skip_an_animation()
    {
        using var host = TestHost.Create();
        var place = 0f;
        host.Run.Tweens.Run(1, part => place = part).IgnoreTimeScale();
        host.Run.Step(3600);
        Assert.InRange(place, 0.05f, 0.15f);
        Assert.InRange(host.Run.Clock.UnscaledTime, 3600, 3601);
    }

    [Fact]
    public void A_tween_ends_with_its_object_and_a_failing_one_does_not_stop_others()
    {
        using var host = TestHost.Create();
        var tweens = host.Run.Tweens;
        var (item, ended, moved) = (new SceneObject("moved"), false, 0f);
        tweens.MoveLocal(item, new(5, 0, 0), 1).Then(() => ended = true);
        tweens.Run(1, _ => throw new InvalidOperationException("broken on purpose"));
        tweens.Run(1, part => moved = part);
        host.Advance(0.5);
        item.DestroyNow();
        host.Advance(1);
        Assert.Equal((false, 1, 0), (ended, moved, tweens.Count));
        Assert.Single(host.Lines, static line => line.Kind == LogKind.Exception);
    }
}
