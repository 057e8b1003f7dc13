using System.Numerics;
using SkiaSharp;

namespace Quillmoor.Tests;

public sealed class FigureTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();
    private readonly MotionPlayer player;
    private readonly SpriteRenderer hand, hat;

    public FigureTests()
    {
        var figure = new Figure();
        (player, hand, hat) = (figure.Player, figure.Hand, figure.Hat);
    }

    [Fact]
    public void A_skeleton_plays_queues_freezes_flips_and_tints()
    {
        SkeletonUtil.PlayIdle(new SceneObject("plain"));
        SkeletonUtil.PlayIdle(player.Object);
        host.Advance(5);
        Assert.True(SkeletonUtil.IsPlaying(player, "Idle") && player.Current()!.IsPlaying);

        SkeletonUtil.Restart(player, "Move");
        SkeletonUtil.Queue(player, "Idle", isLoop: true, delay: 0.5);
        host.Advance(1.3);
        Assert.Equal("Move", SkeletonUtil.GetCurrentName(player));
        host.Advance(0.3);
        Assert.Equal("Idle", SkeletonUtil.GetCurrentName(player));

        Assert.Null(SkeletonUtil.SetTrackTime(player, track: 3, time: 1, freeze: true));
        SkeletonUtil.SetTrackTime(player, track: 0, time: 1, freeze: true);
        host.Advance(1);
        Assert.Equal(45, SkeletonUtil.FindBone(player, "hand")!.LocalRotation.Z, 0.01f);
        Assert.Equal((null, "Bald"), (SkeletonUtil.FindSkin(player, "Idle"), SkeletonUtil.FindSkin(player, "Bald")?.Name));

        player.Object.LocalScale = new Vector3(3);
        SkeletonUtil.SetFlip(player, true);
        SkeletonUtil.SetFlip(player, false);
        SkeletonUtil.SetColor(player, SKColors.Red);
        Assert.Equal((1, false, SKColors.Red), (player.Object.LocalScale.X, SkeletonUtil.IsFlipped(player), hat.Color));
        Assert.Equal(1, SkeletonUtil.FramesToSeconds(30), 0.0001f);
    }

    [Fact]
    public void An_animator_finds_states_by_name_or_hash_and_can_replace_clips()
    {
        var calls = new List<float>();
        AnimatorUtil.Play(player, AnimStateConst.MoveHash);
        AnimatorUtil.AddClipEvent(player, "Idle", 0.2, calls.Add, 1);
        AnimatorUtil.AddClipEvent(player, "Move", 0.5, calls.Add, 2);
        host.Advance(0.75);
        Assert.Equal([2], calls);
        Assert.Equal(0.75f, AnimatorUtil.GetNormalizedTime(player), 0.01f);
        Assert.Equal([2, 0, 0, 0.5f], new[]
        {
            AnimatorUtil.GetClipLength(player, "Idle"), AnimatorUtil.GetClipLength(player, ""),
            AnimatorUtil.GetClipLength(null, "Idle"), AnimatorUtil.FrameToNormalized(15, 30),
        });

        AnimatorUtil.OverrideClips(player, player, Figure.Turn("Idle", 4), Figure.Turn("Fly", 1));
        Assert.Equal((4, false), (AnimatorUtil.GetClipLength(player, "Idle"), AnimatorUtil.HasState(player, "Fly")));
        Assert.True(AnimatorUtil.PlayClip(player, Figure.Turn("Fly", 1))!.IsPlaying);
    }

    [Fact]
    public void An_unscaled_clip_plays_while_game_time_is_stopped()
    {
        var calls = 0;
        TimeScaleUtil.SetTimeScale(0);
        player.StartRoutine(TimeScaleUtil.PlayUnscaled(player, "Move", () => calls++, unscaled: false));
        host.Advance(2);
        Assert.Equal((0, 0), (calls, player.Current()!.Time));

        player.StartRoutine(TimeScaleUtil.PlayUnscaled(player, "Move", () => calls++, unscaled: true));
        host.Advance(0.5);
        Assert.Equal(45, hand.Object.LocalRotation.Z, 3f);
        host.Advance(2);
        Assert.Equal((1, false), (calls, player.IsUnscaled));
        Assert.Equal((0, true), (TimeScaleUtil.GetDeltaTime(unscaled: false), TimeScaleUtil.GetDeltaTime(unscaled: true) > 0));
    }

    [Fact]
    public void A_flipped_figure_stays_flipped_while_clips_scale_it()
    {
        UITransitionPlan grow = new("Grow", [new UIStep(UIStepKind.Scale, 0) { Seconds = 1, From = Vector2.Zero, To = new Vector2(2) }]);
        player.Clips = new Dictionary<string, UITransitionPlan> { ["Grow"] = grow };
        SkeletonUtil.SetFlip(player, true);
        SkeletonUtil.Play(player, "Grow", isLoop: false);
        host.Advance(2);
        Assert.Equal((-2, 2, true), (player.Object.LocalScale.X, player.Object.LocalScale.Y, SkeletonUtil.IsFlipped(player)));
        player.ResetPose();
        Assert.Equal(-1, player.Object.LocalScale.X);

        SkeletonUtil.ClearTracks(player);
        player.Object.LocalScale = Vector3.One;
        hand.Object.LocalRotation = new Vector3(0, 0, 90);
        Assert.Null(SkeletonUtil.SetTrackTime(player, track: 0, time: 1));
        Assert.Equal(90, hand.Object.LocalRotation.Z);
    }

    public void Dispose() => host.Dispose();
}
