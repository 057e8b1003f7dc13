namespace Quillmoor;

/// <summary>The countdowns of the game's features: those that the game counts itself and those that the server keeps.</summary>
public sealed class NetTimerModel : BaseModel
{
    private readonly OrderedDictionary<string, NetTimerData> local = [];
    private readonly OrderedDictionary<string, NetTimerData> server = [];

    public IEnumerable<NetTimerData> LocalTimers => local.Values;

    public IEnumerable<NetTimerData> ServerTimers => server.Values;

    public int LocalCount => local.Count;

    public int ServerCount => server.Count;

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    /// <summary>False when there is one of this name. A local timer can be stored with the player's record.</summary>
    public bool AddTimer(NetTimerData? timer, bool isStored)
    {
        if (timer?.id == null)
        {
            LogUtil.LogError("[NetTimerModel] AddTimer NetTimerData is null");
            return false;
        }
        if (!(timer.isLocal ? local : server).TryAdd(timer.id, timer))
            return false;
        if (timer.isLocal && isStored)
        {
            Player.netTimers[timer.id] = timer;
            Save();
        }
        LogUtil.Log("添加定时器:" + timer.id);
        return true;
    }

    /// <summary>Brings back what was stored; the time since then counts for those that go on while the game is closed.</summary>
    public void LoadLocalTimers()
    {
        var now = TimeMgr.Instance.ServerTime;
        foreach (var (id, timer) in Player.netTimers.Where(static entry => entry.Value.isLocal))
        {
            if (timer.outlineRun)
                timer.elapsed = (int)Math.Clamp(now - timer.startTimeStamp, timer.elapsed, timer.timeout + 1L);
            local.TryAdd(id, timer);
        }
    }

    /// <summary>Whoever was given the timer goes on counting by it.</summary>
    public bool ReplaceServerTimer(NetTimerData timer)
    {
        if (!server.TryGetValue(timer.id!, out var known))
            return false;
        (known.timeout, known.elapsed, known.data) = (timer.timeout, timer.elapsed, timer.data);
        return true;
    }

    /// <summary>The game counts a timer on that the server kept, also after a restart once it is saved.</summary>
    public bool MoveToLocal(string id)
    {
        if (!server.Remove(id, out var timer))
            return false;
        timer.isLocal = true;
        local[id] = timer;
        Player.netTimers[id] = timer;
        return true;
    }

    /// <summary>A countdown that stands still while the game is closed goes on where it was.</summary>
    public void KeepElapsed()
    {
        if (local.Values.Any(static timer => Player.netTimers.ContainsKey(timer.id!)))
            Player.SaveField(nameof(Player.netTimers));
    }

    public NetTimerData? RemoveNetTimer(string? id)
    {
        if (id == null || (!local.Remove(id, out var timer) && !server.Remove(id, out timer)))
            return null;
        if (Player.netTimers.Remove(id))
            Save();
        return timer;
    }

    public NetTimerData? FindNetTimer(string? id) =>
        string.IsNullOrEmpty(id) ? null : local.TryGetValue(id, out var timer) || server.TryGetValue(id, out timer) ? timer : null;

    public static void Save()
    {
        Player.SaveField(nameof(Player.netTimers));
        Player.FlushAll();
    }
}
