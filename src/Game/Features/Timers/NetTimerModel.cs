namespace Quillmoor;

/// <summary>
/// The countdowns of the game's features. <see cref="NetTimerData.isLocal"/> is true if the game counts a timer, false if the server counts it.
/// </summary>
public sealed class NetTimerModel : BaseModel
{
    private readonly OrderedDictionary<string, NetTimerData> timers = [];

    public IEnumerable<NetTimerData> LocalTimers => timers.Values.Where(static timer => timer.isLocal);

    public IEnumerable<NetTimerData> ServerTimers => timers.Values.Where(static timer => !timer.isLocal);

    public int LocalCount => LocalTimers.Count();

    public int ServerCount => ServerTimers.Count();

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    /// <summary>
    /// Adds a timer. Returns false if its id is taken. If <paramref name="isStored"/> is true, a local timer is also saved in the player's record.
    /// </summary>
    public bool AddTimer(NetTimerData? timer, bool isStored)
    {
        if (timer?.id == null)
        {
            LogUtil.LogError("[NetTimerModel] AddTimer NetTimerData is null");
            return false;
        }
        if (!timers.TryAdd(timer.id, timer))
            return false;
        if (timer.isLocal && isStored)
        {
            Player.netTimers[timer.id] = timer;
            Save();
        }
        LogUtil.Log("添加定时器:" + timer.id);
        return true;
    }

    /// <summary>Restores the timers of the player's record. Those that also run while the game is closed advance by that time.</summary>
    public void LoadLocalTimers()
    {
        var now = TimeMgr.Instance.ServerTime;
        foreach (var (id, timer) in Player.netTimers.Where(static entry => entry.Value.isLocal))
        {
            if (!timers.TryAdd(id, timer) || !timer.outlineRun)
                continue;
            var passed = Math.Max(0, now - timer.startTimeStamp);
            timer.elapsed = passed > timer.timeout ? timer.timeout + 1 : timer.elapsed + (int)passed;
        }
    }

    /// <summary>Updates the timer in place, because a feature may hold it.</summary>
    public bool ReplaceServerTimer(NetTimerData timer)
    {
        if (FindNetTimer(timer.id) is not { isLocal: false } known)
            return false;
        (known.timeout, known.elapsed, known.data) = (timer.timeout, timer.elapsed, timer.data);
        return true;
    }

    /// <summary>Changes a timer of the server into a local timer. Returns false if the server does not count it. Call <see cref="Save"/> afterwards.</summary>
    public bool MoveToLocal(string? id)
    {
        if (FindNetTimer(id) is not { isLocal: false } timer)
            return false;
        (timer.isLocal, timer.startTimeStamp) = (true, TimeMgr.Instance.GetServerTimestamp());
        Player.netTimers[timer.id!] = timer;
        return true;
    }

    /// <summary>Stores the elapsed time of the timers in the player's record.</summary>
    public void KeepElapsed()
    {
        if (LocalTimers.Any(static timer => Player.netTimers.ContainsKey(timer.id!)))
            Player.SaveField(nameof(Player.netTimers));
    }

    public NetTimerData? RemoveNetTimer(string? id)
    {
        if (id == null || !timers.Remove(id, out var timer))
            return null;
        if (Player.netTimers.Remove(id))
            Save();
        return timer;
    }

    public NetTimerData? FindNetTimer(string? id) => string.IsNullOrEmpty(id) ? null : timers.GetValueOrDefault(id);

    public static void Save()
    {
        Player.SaveField(nameof(Player.netTimers));
        Player.FlushAll();
    }
}
