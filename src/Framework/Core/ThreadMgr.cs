using System.Threading;
using System.Threading.Tasks;

namespace Quillmoor;

/// <summary>Runs jobs on background threads, a few at a time, and runs callbacks on the main thread.</summary>
public sealed class ThreadMgr : BaseMonoMgr<ThreadMgr>
{
    private const int MaxRunningJobs = 8;
    private readonly SemaphoreSlim slots = new(MaxRunningJobs);

    /// <summary>Runs a job on a background thread. It is queued if too many jobs are running. Can be called from any thread.</summary>
    public void RunAsyncThread(Action action) => Task.Run(async () =>
    {
        await slots.WaitAsync().ConfigureAwait(false);
        Run.Guard(action, nameof(ThreadMgr));
        slots.Release();
    });

    /// <summary>Runs a callback on the main thread in the next frame. Can be called from any thread.</summary>
    public void RunMainThread(Action action) => Run.MainThread.Post(action);

    /// <summary>Runs a callback on the main thread after some seconds of game time. Can be called from any thread.</summary>
    public void RunMainThread(double delay, Action action)
    {
        var due = Run.Clock.Time + delay;
        RunMainThread(delay == 0 ? action : () => TimerUtil.GetTimer().AddTimer(due - Run.Clock.Time, _ => action()));
    }
}
