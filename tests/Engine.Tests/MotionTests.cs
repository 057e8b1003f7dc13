using System.Numerics;
using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class MotionTests
{
    private const string Figure = """
        <object>
          <object name="arm" at="1 2" rotation="10"><object name="hand"><sprite src="dot"/></object></object>
          <object name="lamp" active="no"><sprite src="dot"/></object>
          <transition name="wave">
            <tween of="arm" for="1" rotate="0 90" ease="linear" label="up"/>
            <label name="middle" at="0.5"/>
          </transition>
          <transition name="fade"><tween of="arm" for="1" alpha="1 0" ease="linear"/><tween of="arm" for="1" move="0 0 4 0" ease="linear"/></transition>
          <transition name="lit" auto="yes"><set of="lamp" visible="yes"/></transition>
          <transition name="square"><set of="hand" src="box"/></transition>
        </object>
        """;

    [Fact]
    public void Queued_clips_play_in_order_and_report_their_labels()
    {
        using var host = HostWith(Figure);
        var player = Create(host);
        var told = new List<string>();
        player.Began += clip => told.Add(clip.Name);
        player.Passed += (clip, label) => told.Add(label);

        var wave = player.Play("wave", track: 1)!;
        wave.CallAt(0.25, () => told.Add("call"));
        host.Advance(1.4);
        Assert.Equal(["wave", "call", "middle", "up", "call"], told);
        Assert.Equal(36, player.Object.Find("arm")!.LocalRotation.Z, 1f);

        told.Clear();
        player.Queue("fade", times: 1, track: 1, delay: 0.2);
        host.Advance(0.7);
        Assert.Equal(("wave", false), (player.Current(1)!.Name, wave.IsPlaying));
        host.Advance(0.6);
        Assert.Equal("fade", player.Current(1)!.Name);
        host.Advance(2);
        Assert.False(player.Current(1)!.IsPlaying);
        Assert.Equal(["middle", "up", "fade"], told);
        Assert.Null(player.Play("none"));
    }

    [Fact]
    public void The_delay_of_a_queued_clip_starts_when_it_is_queued()
    {
        using var host = HostWith(Figure);
        var player = Create(host);
        player.Play("wave", times: 1);
        player.Play("fade", track: 1);
        host.Advance(5);
        player.Queue("wave", delay: 0.5);
        host.Advance(0.4);
        Assert.False(player.Current()!.IsPlaying);
        host.Advance(0.35);
        Assert.Equal(0.25, player.Current()!.Time, 0.05);
    }

    [Fact]
    public void Each_pose_starts_from_the_design_and_higher_tracks_override_lower_ones()
    {
        using var host = HostWith(Figure);
        var player = Create(host);
        var (arm, hand) = (player.Object.Find("arm")!, player.Object.Find("arm/hand")!.Get<SpriteRenderer>()!);
        var dot = hand.Sprite;
        Assert.True(player.Object.Find("lamp")!.Active);

        player.Play("fade");
        player.Play("wave", track: 1);
        player.Play("square", track: 2);
        host.Advance(0.5);
        Assert.Equal((3, 45), (MathF.Round(arm.LocalPosition.X, 1), MathF.Round(arm.LocalRotation.Z)));
        Assert.Equal(0.5f, hand.Strength, 0.05f);
        Assert.NotSame(dot, hand.Sprite);

        player.Clear(-1);
        player.Play("wave", fade: 1);
        host.Advance(0.5);
        Assert.Equal(2, arm.LocalPosition.X, 0.1f);
        host.Advance(0.6);
        Assert.Equal((1, 1, dot), (arm.LocalPosition.X, hand.Strength, hand.Sprite));

        player.Clear();
        player.ResetPose();
        host.Advance(0.5);
        Assert.Equal((10, false), (arm.LocalRotation.Z, player.Object.Find("lamp")!.Active));
    }

    [Fact]
    public void A_clip_stops_with_its_own_time_scale_or_with_the_game_time()
    {
        using var host = HostWith(Figure);
        var player = Create(host);
        var arm = player.Object.Find("arm")!;
        var wave = player.Play("wave")!;
        (wave.Time, wave.TimeScale) = (0.5, 0);
        host.Advance(1);
        Assert.Equal(45, arm.LocalRotation.Z, 0.01f);

        (wave.TimeScale, player.TimeScale, host.Run.Clock.TimeScale) = (1, 0.5, 0);
        host.Advance(0.5);
        Assert.Equal(45, arm.LocalRotation.Z, 0.01f);
        player.IsUnscaled = true;
        host.Advance(0.5);
        Assert.Equal(67.5f, arm.LocalRotation.Z, 1f);
    }

    [Fact]
    public void A_layout_plays_the_clips_of_a_figure_and_a_step_does_not_end_before_it_starts()
    {
        const string layout = """
            <component>
              <controller name="mood" pages="calm|wild"/>
              <figure name="figure" src="Figure" play="fade" at="50 60"><on page="mood:wild" play="wave"/></figure>
              <transition name="call"><play of="figure" at="0.1" transition="square"/></transition>
            </component>
            """;
        using var host = HostWith(Figure, layout);
        var main = host.Run.UI.Packages.Create("P", "main")!;
        host.Run.UI.AddChild(main);
        var figure = (UIFigure)main.GetChildAt(0);
        host.Run.Clock.TimeScale = 0;
        host.Advance(0.5);
        Assert.InRange(figure.Player!.Current()!.Time, 0.4, 0.6);

        main.GetControllerAt(0).SelectedPage = "wild";
        Assert.Equal("wave", figure.Player.Current()!.Name);
        main.GetTransitionAt(0).Play();
        host.Advance(0.2);
        Assert.Equal("square", figure.Player.Current()!.Name);

        main.Visible = false;
        host.Advance(0.1);
        Assert.False(figure.NativeObject!.ActiveInHierarchy);
        var (step, native) = (new UIStep(UIStepKind.Rotate, 0.25) { Seconds = 0.12 }, figure.NativeObject);
        Assert.Equal(0, step.PartAt(-1e-12));
        main.Dispose();
        host.Advance(0.1);
        Assert.False(native.IsAlive);
    }

    private static MotionPlayer Create(HeadlessHost host) => host.Run.Resources.Load<Template>("Figure")!.Create().Get<MotionPlayer>()!;

    private static HeadlessHost HostWith(string figure, string layout = "<component/>")
    {
        var content = TemporaryFolder.Create();
        Directory.CreateDirectory(Path.Combine(content, "UI", "P"));
        File.WriteAllText(Path.Combine(content, "UI", "P", "package.xml"), "<package id=\"pp\"/>");
        File.WriteAllText(Path.Combine(content, "UI", "P", "main.xml"), layout);
        File.WriteAllText(Path.Combine(content, "Figure.xml"), figure);
        foreach (var name in (string[])["dot", "box"])
            TestHost.WritePicture(content, name);
        return TestHost.Create(content: content);
    }
}
