namespace Quillmoor.Tests;

public sealed class ArmatureTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();

    public void Dispose() => host.Dispose();

    [Fact]
    public void An_armature_repeats_blends_and_replaces_slots()
    {
        var figure = new Figure();
        var (player, hand, hat) = (figure.Player, figure.Hand, figure.Hat);
        ArmatureUtil.Play(player, "Move", times: 2);
        host.Advance(1.5);
        Assert.True(ArmatureUtil.IsPlaying(player, "Move"));
        host.Advance(1);
        Assert.False(ArmatureUtil.IsPlaying(player, "Move"));

        ArmatureUtil.FadeIn(player, "Idle");
        Assert.Equal(90, hand.Object.LocalRotation.Z);
        host.Advance(0.2);
        Assert.InRange(hand.Object.LocalRotation.Z, 1, 15);

        ArmatureUtil.ReplaceSlotDisplay(player, "hand", "hat");
        ArmatureUtil.ReplaceSlotDisplay(player, "hat", "none");
        Assert.Equal((hat.Sprite, "cap"), (hand.Sprite, hat.Sprite!.Name));
        Assert.Null(ArmatureUtil.GetSlotObject(player, "none"));
    }
}
