namespace Quillmoor.Tests;

public sealed class InvokeTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();
    private readonly List<string> seen = [];

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_resumed_call_waits_for_the_rest_of_its_delay()
    {
        var tag = InvokeUtil.CreateTag();
        InvokeUtil.Run(1, seen.Add, "held", tag);
        InvokeUtil.Run(1.0, () => seen.Add("free"));
        host.Advance(0.9);
        InvokeUtil.PauseTags(tag);
        host.Advance(0.5);
        Assert.Equal(["free"], seen);
        InvokeUtil.ResumeTags(tag);
        host.Advance(0.15);
        Assert.Equal(["free", "held"], seen);
    }

    [Fact]
    public void KillAll_also_cancels_frame_delays_and_sequences()
    {
        var sequence = InvokeUtil.AddToSequence(InvokeUtil.CreateSequence(), () => seen.Add("begun"));
        InvokeUtil.AddToSequence(InvokeUtil.AddDelayToSequence(sequence, 0.5), () => seen.Add("sequence"));
        InvokeUtil.RunSequence(sequence);
        InvokeUtil.Run(20, () => seen.Add("frames"));
        InvokeUtil.Run(0.5, () => seen.Add("seconds"));
        host.Advance(0.1);
        InvokeUtil.KillAll();
        InvokeUtil.Run(2, () => seen.Add("new"));
        host.Advance(1);
        Assert.Equal(["begun", "new"], seen);
    }
}
