namespace Quillmoor;

/// <summary>
/// The countdowns that the server counts: it receives each change and reports each end. A countdown that the server does not have continues as a
/// local one.
/// </summary>
internal sealed class ServerTimers(NetTimerModel timers, Action<NetTimerData> ended)
{
    /// <summary>The requests without an answer, with the ids that each answer should contain.</summary>
    private readonly Queue<(string[] Expected, Action? Callback)> syncs = new();
    private int minTimeout = 60;
    private int maxCount = 30;

    /// <summary>True after a lost connection, because the server may not have received the last changes.</summary>
    private bool isCatchingUp;

    public bool IsSynced { get; private set; }

    private static WSNetDispatcher Server => WSNetDispatcher.Instance;

    public void AddListeners()
    {
        Server.AddListener<S2C_timer_add>(OnTimerAdd);
        Server.AddListener<S2C_timer_del>(OnTimerDel);
        Server.AddListener<S2C_timer_out>(OnTimerOut);
        Server.AddListener<S2C_timer_sync>(OnTimerSync);
    }

    /// <summary>Starts a timer on the server. Returns false if the server cannot count it.</summary>
    public bool TryKeep(NetTimerData timer) =>
        timer.outlineRun && IsSynced && timer.timeout >= minTimeout && timers.ServerCount < maxCount && Add(timer);

    /// <summary>Sends the new length of a timer. If the timer is now too short for the server, it continues as a local timer.</summary>
    public void Update(NetTimerData timer)
    {
        if (timer.isLocal)
            return;
        if (timer.timeout > minTimeout)
            Add(timer);
        else if (timers.MoveToLocal(timer.id))
            Delete(timer.id!);
    }

    public static void Delete(string id)
    {
        WSNetMgr.Instance.Send(new C2S_timer_del { data = new() { ids = [id] } });
        LogUtil.Log("[NetTimerCtrl]SendProto_TimeDel");
    }

    public bool Sync(List<string>? ids = null, Action? callback = null)
    {
        if (!WSNetMgr.Instance.Send(new C2S_timer_sync { data = new() { ids = ids } }))
            return false;
        syncs.Enqueue(([.. ids ?? timers.ServerTimers.Select(static timer => timer.id!)], callback));
        LogUtil.Log("[NetTimeCtrl]SendProto_TimerSync");
        return true;
    }

    /// <summary>Compares all timers again. The last messages of the old connection may be lost in both directions.</summary>
    public void SyncAfterLoss()
    {
        var lost = syncs.ToArray();
        syncs.Clear();
        isCatchingUp = true;
        Sync(callback: () => Array.ForEach(lost, static sync => sync.Callback?.Invoke()));
    }

    private static bool Add(NetTimerData timer)
    {
        var isSent = WSNetMgr.Instance.Send(new C2S_timer_add { data = new() { id = timer.id, timeout = timer.timeout, data = timer.data } });
        LogUtil.Log("[NetTimerCtrl]SendProto_TimerAdd");
        return isSent;
    }

    private void OnTimerAdd(S2C_timer_add response)
    {
        if (!string.IsNullOrEmpty(response.err))
        {
            LogUtil.LogError("[NetTimeCtrl] add err:" + response.err);
            // The answer shows which timer the server has refused.
            Sync();
        }
        else if (response.data is { } data)
            LogUtil.LogFormat("[NetTimeCtrl]time add, Current Time Cnt {0}", data.timer_cnt);
        else
            LogUtil.LogError("[NetTimeCtrl]pack is not SC2_timer_add");
    }

    private static void OnTimerDel(S2C_timer_del response)
    {
        if (!string.IsNullOrEmpty(response.err))
            LogUtil.LogError("[NetTimeCtrl] del err:" + response.err);
        else
            LogUtil.LogFormat("[NetTimeCtrl]time del,Current Time Cnt {0}", response.data?.timer_cnt ?? 0);
    }

    private void OnTimerOut(S2C_timer_out response)
    {
        if (response.data is not { } data)
        {
            LogUtil.LogError("[NetTimeCtrl]pack data is not S2C_timer_out");
            return;
        }
        // The game may have deleted or extended the timer while the server was not reachable.
        if (timers.FindNetTimer(data.id) is not { } timer)
            return;
        if (timer.timeout > data.timeout)
        {
            GiveBack(timer);
            return;
        }
        (timer.elapsed, timer.data) = (data.timeout, data.data);
        End(timer);
    }

    private void OnTimerSync(S2C_timer_sync response)
    {
        if (!string.IsNullOrEmpty(response.err) || response.data is not { } data)
        {
            LogUtil.Log("[NetTimeCtrl] Sync Err:" + response.err);
            return;
        }
        (minTimeout, maxCount) = (data.min_timeout, data.max_count);
        if (!IsSynced)
            timers.LoadLocalTimers();
        var isAnswer = syncs.TryDequeue(out var sync);
        var known = data.timers ?? [];
        for (var i = 0; i < known.Count; i++)
        {
            if (known[i] is { id: not null } timer)
                Store(timer);
            else
                LogUtil.LogError("[NetTimerCtrl] pack error,timers null cnt:" + i);
        }
        isCatchingUp = false;
        if (!IsSynced)
        {
            IsSynced = true;
            CtrlDispatcher.Instance.Dispatch(CtrlMsg.NetTimersSynced);
        }
        else if (isAnswer)
            SettleLost(sync.Expected.Except(known.Select(static timer => timer?.id)));
        if (!isAnswer)
            return;
        LogUtil.Log("[NetTimeCtrl]NetTimer Sync");
        sync.Callback?.Invoke();
    }

    /// <summary>Stores the server's state of a timer, unless the game has changed, deleted or taken back the timer meanwhile.</summary>
    private void Store(TimerData known)
    {
        var timer = new NetTimerData
        {
            id = known.id,
            outlineRun = true,
            startTimeStamp = TimeMgr.Instance.GetServerTimestamp() - known.elapsed,
            timeout = known.timeout,
            elapsed = known.elapsed,
            data = known.data,
        };
        switch (timers.FindNetTimer(known.id))
        {
            case { isLocal: false } own when isCatchingUp && own.timeout != known.timeout:
                Add(own);
                break;
            case { isLocal: false }:
                timers.ReplaceServerTimer(timer);
                break;
            case null when !IsSynced:
                timers.AddTimer(timer, isStored: false);
                break;
            case not null when !IsSynced:
            case var _ when isCatchingUp:
                Delete(known.id!);
                break;
        }
    }

    /// <summary>Handles timers that the server does not have. A timer whose time is over ends now. Any other continues as a local timer.</summary>
    private void SettleLost(IEnumerable<string?> lost)
    {
        foreach (var id in lost)
        {
            if (timers.FindNetTimer(id) is not { isLocal: false } timer)
                continue;
            if (timer.elapsed < timer.timeout)
                GiveBack(timer);
            else
                End(timer);
        }
    }

    private void GiveBack(NetTimerData timer)
    {
        timers.MoveToLocal(timer.id);
        NetTimerModel.Save();
    }

    private void End(NetTimerData timer)
    {
        timers.RemoveNetTimer(timer.id);
        ended(timer);
    }
}
