/*
 * Runs actions later through one `Timer` or, for waits in frames, through coroutines. The tag
 * counter, the timer and the started sequences live in a `Jobs` object of the current `GameRun`. A
 * tag is stored as the argument of its timer task, where the tag methods look it up. Waits in
 * frames have no tag, so only `KillAll` stops their actions.
 */
namespace Quillmoor;

/// <summary>Delayed calls in game time. They can be paused and cancelled by tag.</summary>
public static class InvokeUtil
{
    private static Jobs Current => GameRun.Current.Single<Jobs>();

    /// <summary>
    /// Starts at "Invoke_1". `KillAll` does not reset the counter, so later tags differ from
    /// earlier ones.
    /// </summary>
    public static string CreateTag() => "Invoke_" + ++Current.LastTag;

    public static TimerTask Run(double delay, Action action, string tag = "") => Current.Timer.AddTimer(delay, _ => action(), tag);

    public static TimerTask Run<T>(double delay, Action<T> action, T argument, string tag = "") => Run(delay, () => action(argument), tag);

    public static void Run(int frames, Action action)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(frames);
        // `KillAll` does not end the wait but changes the round: an action requested in round 3 is
        // skipped if the round is 4 when the wait ends.
        var (jobs, round) = (Current, Current.Round);
        CoroutineMgr.Instance.WaitForFrames(frames, () =>
        {
            if (jobs.Round == round)
                action();
        });
    }

    public static void KillTags(params string[] tags) => Each(tags, static task => task.Remove());

    public static void PauseTags(params string[] tags) => Each(tags, static task => task.SetActive(false));

    public static void ResumeTags(params string[] tags) => Each(tags, static task => task.SetActive(true, keepsTimeLeft: true));

    /// <summary>Cancels all delayed calls and running sequences.</summary>
    public static void KillAll()
    {
        Current.Round++;
        Current.Timer.ClearAll();
        Current.Sequences.ForEach(static sequence => sequence.Clear());
        Current.Sequences.Clear();
    }

    public static TaskSequence CreateSequence() => new();

    public static TaskSequence AddToSequence(TaskSequence sequence, Action action) => sequence.Add(step =>
    {
        action();
        step.Finish();
    });

    public static TaskSequence AddDelayToSequence(TaskSequence sequence, double delay) => sequence.AddDelay(delay);

    public static TimerTask RunSequence(TaskSequence sequence, double delay = 0) => Run(delay, () =>
    {
        // A sequence is listed only once its delay is over; until then `KillAll` stops it through
        // the timer. Finished ones are dropped here, so they do not pile up.
        Current.Sequences.RemoveAll(static other => !other.IsRunning);
        Current.Sequences.Add(sequence);
        sequence.Run();
    });

    private static void Each(string[] tags, Action<TimerTask> call)
    {
        // The copy lets `call` remove tasks from the timer during the loop.
        foreach (var task in Current.Timer.Tasks.Where(task => tags.Contains(task.Args[0])).ToArray())
            call(task);
    }

    private sealed class Jobs
    {
        private Timer? timer;

        public int LastTag { get; set; }

        /// <summary>Version number that increases with each `KillAll`.</summary>
        public int Round { get; set; }

        public List<TaskSequence> Sequences { get; } = [];

        /// <summary>The tasks of this timer have their tag as argument.</summary>
        public Timer Timer => timer is { IsAlive: true } ? timer : timer = TimerMgr.Instance.CreateTimer(nameof(InvokeUtil), TimeType.Time);
    }
}
