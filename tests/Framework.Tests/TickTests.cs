namespace Quillmoor.Tests;

public sealed class TickTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();
    private readonly List<string> seen = [];

    public void Dispose() => host.Dispose();

    [Fact]
    public void Tick_callbacks_run_by_phase_and_priority_even_if_one_fails()
    {
        var ticks = TickMgr.Instance;
        ticks.Add(() => seen.Add("late"), TickType.LateTick, 0);
        ticks.Add(() => seen.Add("15"), TickType.TickUpdate, 15);
        ticks.Add(() => seen.Add("9"), TickType.TickUpdate, 9);
        ticks.Add(() => throw new InvalidOperationException("on purpose"), TickType.TickUpdate, 3);
        ticks.Add(() => seen.Add("3"), TickType.TickUpdate, 3);
        ticks.Add(() => seen.Add("plain"));
        ticks.Add(() => seen.Add("fixed"), TickType.FixedTick, 0);
        host.Run.Clock.FixedStep = 0.01;
        host.Run.Step(0.025);
        Assert.Equal(["fixed", "fixed", "plain", "3", "15", "9", "late"], seen);
        Assert.Single(host.Lines, static line => line.Kind == LogKind.Exception);
        Assert.ThrowsAny<Exception>(() => ticks.Add(Mark, (TickType)4, 0));
        Assert.ThrowsAny<Exception>(() => ticks.Add(Mark, TickType.LateTick, -1));
    }

    [Fact]
    public void Removing_a_tick_callback_removes_one_registration()
    {
        var ticks = TickMgr.Instance;
        ticks.Add(Mark, TickType.TickUpdate, 1);
        ticks.Add(Mark, TickType.TickUpdate, 1);
        host.Run.Step(0.02);
        ticks.Remove(Mark, TickType.TickUpdate, 1);
        host.Run.Step(0.02);
        Assert.Equal(3, seen.Count);

        ticks.Remove(Mark, TickType.TickUpdate, 1);
        ticks.Add(Once, TickType.TickUpdate, 1);
        host.Run.Step(0.02);
        ticks.Add(Mark, TickType.TickUpdate, 1);
        host.Run.Step(0.02);
        Assert.Equal(["mark", "mark", "mark", "once", "mark"], seen);
    }

    private void Mark() => seen.Add("mark");

    private void Once()
    {
        seen.Add("once");
        TickMgr.Instance.Remove(Once, TickType.TickUpdate, 1);
    }
}
