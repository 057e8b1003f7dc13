using System.Numerics;
using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class UITransitionTests
{
    private const string Layout = """
        <component>
          <graph name="a" size="10 10" at="100 100"/>
          <graph name="b" size="10 10" at="100 100" visible="no"/>
          <transition name="fly">
            <label name="begin" at="0.1"/>
            <tween of="a" at="0.2" for="0.5" move="0 0 0 50" ease="linear" label="arrive"/>
            <set of="b" at="0.4" visible="yes"/>
            <tween of="a" at="0.7" for="0.3" alpha="1 0.5"/>
          </transition>
        </component>
        """;

    [Fact]
    public void Labels_run_callbacks_and_accept_values_and_targets_while_the_game_time_is_stopped()
    {
        using var ui = new UIFixture(("main", Layout));
        var main = ui.Show<UIComponent>();
        var (a, b, fly) = (main.GetChildAt(0), main.GetChildAt(1), main.GetTransitionAt(0));
        var calls = new List<string>();
        fly.SetHook("arrive", () => calls.Add("arrive"));
        fly.SetHook("begin", () => calls.Add("begin"));
        fly.SetValue("arrive", 300, 500);
        Assert.Equal([0.1, 0.7, 1, double.NaN], new[] { fly.GetLabelTime("begin"), fly.GetLabelTime("arrive"), fly.Seconds, fly.GetLabelTime("none") });

        ui.Host.Run.Clock.TimeScale = 0;
        fly.Play(() => calls.Add("done"));
        ui.Host.Advance(0.45);
        Assert.InRange(a.LocalToRoot(Vector2.Zero).X, 190, 210);
        Assert.Equal((true, true), (fly.IsPlaying, b.Visible));
        ui.Host.Advance(1);
        Assert.Equal(["begin", "arrive", "done"], calls);
        Assert.Equal((new Vector2(300, 500), 0.5f, false), (a.LocalToRoot(Vector2.Zero), a.Alpha, fly.IsPlaying));

        fly.IgnoresTimeScale = false;
        fly.SetTarget("arrive", b);
        fly.Play(times: -1);
        ui.Host.Advance(3);
        Assert.Equal(new Vector2(100), b.LocalToRoot(Vector2.Zero));
        ui.Host.Run.Clock.TimeScale = 1;
        ui.Host.Advance(3);
        Assert.True(fly.IsPlaying);
        fly.Stop();
        Assert.Equal(new Vector2(300, 500), b.LocalToRoot(Vector2.Zero));
        fly.Play();
        ui.Host.Advance(0.45);
        Assert.InRange(b.LocalToRoot(Vector2.Zero).X, 190, 210);
    }

    [Fact]
    public void An_interrupted_transition_still_runs_its_callback()
    {
        using var ui = new UIFixture(("main", Layout));
        var fly = ui.Show<UIComponent>().GetTransitionAt(0);
        var calls = 0;
        fly.Play(() => calls++);
        fly.Play(() => calls += 10, delay: 0.5);
        Assert.Equal(1, calls);
        ui.Host.Advance(1.4);
        Assert.Equal(1, calls);
        ui.Host.Advance(0.2);
        Assert.Equal(11, calls);

        fly.Play(() => fly.Play(times: -1));
        fly.Play();
        ui.Host.Advance(1.1);
        Assert.Equal((false, 0), (fly.IsPlaying, ui.Host.Run.Tweens.Count));
    }
}
