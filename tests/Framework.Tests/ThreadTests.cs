using System.Threading;

namespace Quillmoor.Tests;

public sealed class ThreadTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Create();

    public void Dispose() => host.Dispose();

    [Fact]
    public void Eight_jobs_run_in_parallel_and_a_failed_one_frees_its_slot()
    {
        using var gate = new ManualResetEventSlim();
        var (started, done) = (0, 0);
        var threads = ThreadMgr.Instance;
        for (var i = 0; i < 12; i++)
        {
            threads.RunAsyncThread(() =>
            {
                Interlocked.Increment(ref started);
                gate.Wait(TestContext.Current.CancellationToken);
                Interlocked.Increment(ref done);
                throw new InvalidOperationException("on purpose");
            });
        }
        Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref started) >= 8, TimeSpan.FromSeconds(60)));
        Assert.Equal(8, Volatile.Read(ref started));
        gate.Set();
        Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref done) == 12, TimeSpan.FromSeconds(60)));
    }

    [Fact]
    public void Another_thread_can_post_during_a_restart_without_creating_anything()
    {
        var (old, isCalled) = (ThreadMgr.Instance, false);
        old.Object.DestroyNow();
        var objects = host.Run.Scene.Roots.Count();
        var posting = System.Threading.Tasks.Task.Run(() => ThreadMgr.Instance.RunMainThread(() => isCalled = true), TestContext.Current.CancellationToken);
        Assert.True(SpinWait.SpinUntil(() => posting.IsCompleted, TimeSpan.FromSeconds(60)));
        Assert.Equal(objects, host.Run.Scene.Roots.Count());
        host.Run.Step(0.02);
        Assert.True(isCalled);
        Assert.NotSame(old, ThreadMgr.Instance);
    }

    [Fact]
    public void Callbacks_run_on_the_main_thread_in_the_next_frame_or_after_a_delay()
    {
        var seen = new List<string>();
        var threads = ThreadMgr.Instance;
        threads.RunMainThread(0.5, () => seen.Add("later"));
        threads.RunMainThread(-1, () => seen.Add("overdue"));
        threads.RunMainThread(() =>
        {
            seen.Add("first");
            threads.RunMainThread(() => seen.Add("second"));
        });
        host.Run.Step(0.02);
        Assert.Equal(["overdue", "first"], seen);
        host.Run.Clock.TimeScale = 0;
        host.Advance(1);
        Assert.Equal(["overdue", "first", "second"], seen);
        host.Run.Clock.TimeScale = 1;
        host.Advance(0.6);
        Assert.Equal("later", seen[^1]);
    }
}
