namespace Quillmoor;

/// <summary>Delayed calls in game time that are paused and cancelled by tags.</summary>
public static class InvokeUtil
{
    private static Jobs Current => GameRun.Current.Single<Jobs>();

    public static string CreateTag() => "Invoke_" + ++Current.LastTag;

    public static TimerTask Run(double delay, Action action, string tag = "") => Current.Add(delay, action, tag);

    public static TimerTask Run<T>(double delay, Action<T> action, T argument, string tag = "") => Run(delay, () => action(argument), tag);

    /// <summary>Calls after some frames.</summary>
    public static void Run(int frames, Action action)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(frames);
        CoroutineMgr.Instance.WaitForFrames(frames, action);
    }

    public static void KillTags(params string[] tags) => Current.Each(tags, static task => task.Remove());

    public static void PauseTags(params string[] tags) => Current.Each(tags, static task => task.SetActive(false));

    public static void ResumeTags(params string[] tags) => Current.Each(tags, static task => task.SetActive(true));

    public static void KillAll() => Current.Clear();

    private sealed class Jobs
    {
        private readonly List<(TimerTask Task, string Tag)> tasks = [];
        private Timer? timer;

        public int LastTag { get; set; }

        public TimerTask Add(double delay, Action action, string tag)
        {
            if (timer is not { IsAlive: true })
                timer = TimerMgr.Instance.CreateTimer(nameof(InvokeUtil), TimeType.Time);
            tasks.RemoveAll(static job => job.Task.RepeatCount == 0);
            var task = timer.AddTimer(delay, _ => action());
            tasks.Add((task, tag));
            return task;
        }

        public void Each(string[] tags, Action<TimerTask> call)
        {
            foreach (var (task, tag) in tasks.ToArray())
            {
                if (tags.Contains(tag))
                    call(task);
            }
        }

        public void Clear()
        {
            timer?.ClearAll();
            tasks.Clear();
        }
    }
}
