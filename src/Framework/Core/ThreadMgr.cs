using System.Threading;
using System.Threading.Tasks;

namespace Quillmoor;

/// <summary>Does work beside the loop, a few jobs at a time, and brings calls back into it.</summary>
public sealed class ThreadMgr : BaseMonoMgr<ThreadMgr>
{
    private const int MaxRunningJobs = 8;
    private readonly SemaphoreSlim places = new(MaxRunningJobs);

    /// <summary>Any thread may ask. A job for which there is no place yet waits; its caller does not.</summary>
    public void RunAsyncThread(Action action) => Task.Run(async () =>
    {
        await places.WaitAsync().ConfigureAwait(false);
        Run.Guard(action, nameof(ThreadMgr));
        places.Release();
    });

    /// <summary>Calls in the loop's next frame; any thread may ask.</summary>
    public void RunMainThread(Action action) => Run.MainThread.Post(action);

    /// <summary>Calls in the loop after some seconds of game time; any thread may ask.</summary>
    public void RunMainThread(double delay, Action action)
    {
        var due = Run.Clock.Time + delay;
        RunMainThread(delay == 0 ? action : () => TimerUtil.GetTimer().AddTimer(due - Run.Clock.Time, _ => action()));
    }
}
