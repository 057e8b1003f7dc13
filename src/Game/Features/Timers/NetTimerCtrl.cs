namespace Quillmoor;

/// <summary>Counts the countdowns of the game's features second by second. Long ones that go on while the game is closed are left to the server.</summary>
public sealed class NetTimerCtrl : BaseCtrl
{
    private const string IdPrefix = "NetTimer";
    private const int ClockTolerance = 30;

    /// <summary>So often what has passed of the stored countdowns is kept.</summary>
    private const int KeepInterval = 10;

    /// <summary>The questions under way, with the timers that each answer should name.</summary>
    private readonly Queue<(string[] Expected, Action? Callback)> syncs = new();
    private int minServerTimeout = 60;
    private int maxServerTimers = 30;
    private TimerTask? tick;
    private int ticks;

    /// <summary>What the game said of its timers may not have reached the server.</summary>
    private bool isCatchingUp;

    public static NetTimerCtrl Instance => ModuleMgr.GetCtrl<NetTimerCtrl>();

    /// <summary>The server has told which timers it keeps.</summary>
    public bool IsSynced { get; private set; }

    private static NetTimerModel Timers => Model<NetTimerModel>();

    private static WSNetDispatcher Server => WSNetDispatcher.Instance;

    /// <summary>Starts a countdown. When it ends, its data goes out on <see cref="NetTimerDispatcher"/> under its tag.</summary>
    public NetTimerData? AddTimer(int timeout, TimerCallBackData data, bool outlineRun)
    {
        var isLocal = !outlineRun || !IsSynced || timeout < minServerTimeout || Timers.ServerCount >= maxServerTimers;
        var timer = CreateTimerData(isLocal, outlineRun, timeout, data);
        // Only the server ends a timer of its own, so that one which it never heard of has to be counted here.
        timer.isLocal = isLocal || !SendTimerAdd(timer);
        LogUtil.LogFormat(timer.isLocal ? "[NetTimerCtrl] Timer Add {0}" : "[NetTimerCtrl] Net Timer Add {0}", timer);
        if (Timers.AddTimer(timer, isStored: true))
            return timer;
        LogUtil.LogError("[NetTimerCtrl] Timer Error, id repeat!");
        return null;
    }

    /// <summary>Starts a countdown that ends with the game.</summary>
    public static NetTimerData? AddLocalTimer(int timeout, TimerCallBackData data)
    {
        var timer = CreateTimerData(isLocal: true, outlineRun: false, timeout, data);
        if (Timers.AddTimer(timer, isStored: false))
            return timer;
        LogUtil.LogError("[NetTimerCtrl] id repeat!");
        return null;
    }

    public static NetTimerData? GetTimer(string? id) => Timers.FindNetTimer(id);

    /// <summary>Makes a running countdown longer, or shorter. A server's timer that gets too short for it is counted here from then on.</summary>
    public bool ExtendTimer(string? id, int seconds)
    {
        if (seconds == 0)
            return true;
        if (GetTimer(id) is not { } timer || timer.elapsed >= timer.timeout)
            return false;
        timer.timeout += seconds;
        if (timer.timeout <= minServerTimeout)
        {
            timer.timeout = Math.Max(timer.timeout, 1);
            if (Timers.MoveToLocal(id!))
                SendTimerDel([id!]);
        }
        else if (!timer.isLocal)
        {
            SendTimerAdd(timer);
        }
        NetTimerModel.Save();
        return true;
    }

    /// <summary>Ends a countdown without a word to its feature.</summary>
    public static void DeleteTimer(string id)
    {
        if (Timers.RemoveNetTimer(id) is { isLocal: false })
            SendTimerDel([id]);
    }

    /// <summary>Asks which timers the server keeps, of these or all.</summary>
    public bool SendTimerSync(List<string>? ids = null, Action? callback = null)
    {
        if (!WSNetMgr.Instance.Send(new C2S_timer_sync { data = new() { ids = ids } }))
            return false;
        syncs.Enqueue(([.. ids ?? Timers.ServerTimers.Select(static timer => timer.id!)], callback));
        LogUtil.Log("[NetTimeCtrl]SendProto_TimerSync");
        return true;
    }

    protected override void AddListeners()
    {
        CtrlDispatcher.AddPriorityListener(CtrlMsg.PreferencesReady, OnSyncTimer);
        CtrlDispatcher.AddListener(CtrlMsg.ReLoginDone, SyncAfterLoss);
        AppDispatcher.AddPriorityListener(AppMsg.ApplicationPause, Timers.KeepElapsed);
        AppDispatcher.AddPriorityListener(AppMsg.ApplicationQuit, Timers.KeepElapsed);
    }

    protected override void AddServerListeners()
    {
        Server.AddListener<S2C_timer_add>(OnTimerAdd);
        Server.AddListener<S2C_timer_del>(OnTimerDel);
        Server.AddListener<S2C_timer_out>(OnTimerOut);
        Server.AddListener<S2C_timer_sync>(OnTimerSync);
    }

    /// <summary>Whoever switches the timers off and on again finds them counting.</summary>
    protected override void OnInit()
    {
        if (PlayerDataMgr.Instance.IsLoaded)
            OnSyncTimer();
    }

    protected override void OnDispose()
    {
        tick?.Stop();
        tick = null;
    }

    private static NetTimerData CreateTimerData(bool isLocal, bool outlineRun, int timeout, TimerCallBackData data)
    {
        var local = TimeMgr.Instance.GetLocalTimestamp();
        var server = TimeMgr.Instance.ServerTime;
        return new NetTimerData
        {
            id = UniqueNameUtil.Next(IdPrefix),
            isLocal = isLocal,
            outlineRun = outlineRun,
            startTimeStamp = Math.Abs(local - server) < ClockTolerance ? local : server,
            timeout = timeout,
            data = data,
        };
    }

    private static bool SendTimerAdd(NetTimerData timer)
    {
        var isSent = WSNetMgr.Instance.Send(new C2S_timer_add { data = new() { id = timer.id, timeout = timer.timeout, data = timer.data } });
        LogUtil.Log("[NetTimerCtrl]SendProto_TimerAdd");
        return isSent;
    }

    private static void SendTimerDel(List<string> ids)
    {
        WSNetMgr.Instance.Send(new C2S_timer_del { data = new() { ids = ids } });
        LogUtil.Log("[NetTimerCtrl]SendProto_TimeDel");
    }

    private void OnSyncTimer()
    {
        if (tick != null)
            return;
        LogUtil.Log("[NetTimerCtrl]OnSyncTimer");
        SendTimerSync();
        tick = TimerUtil.GetTimer().AddLoopTimer(1, _ => TickTimers());
    }

    /// <summary>The last words of the old connection, in either direction, may be lost.</summary>
    private void SyncAfterLoss()
    {
        if (tick == null)
            return;
        var lost = syncs.ToArray();
        syncs.Clear();
        isCatchingUp = true;
        SendTimerSync(callback: () => Array.ForEach(lost, static sync => sync.Callback?.Invoke()));
    }

    private void TickTimers()
    {
        if (++ticks % KeepInterval == 0)
            Timers.KeepElapsed();
        foreach (var timer in Timers.LocalTimers.ToArray())
        {
            timer.elapsed++;
            if (timer.elapsed < timer.timeout)
                continue;
            // The end of another may just have taken it away.
            if (Timers.RemoveNetTimer(timer.id) == null)
                continue;
            // The others count on whatever becomes of this one.
            GameRun.Current.Guard(() => Complete(timer.id, timer.timeout, timer.data), nameof(NetTimerCtrl));
        }
        foreach (var timer in Timers.ServerTimers)
            timer.elapsed++;
    }

    private static void Complete(string? id, int timeout, TimerCallBackData? data)
    {
        if (data?.tag == null)
        {
            LogUtil.Log("[NetTimeCtrl] TimeData is not TimeCallBackData, data:{0}");
            return;
        }
        NetTimerDispatcher.Instance.Dispatch(data.tag, data);
        LogUtil.LogFormat("[NetTimeCtrl] TimerComplete id={0} timeout={1}", id, timeout);
    }

    private void OnTimerAdd(S2C_timer_add response)
    {
        if (!string.IsNullOrEmpty(response.err))
        {
            LogUtil.LogError("[NetTimeCtrl] add err:" + response.err);
            // A timer that the server does not take is counted here.
            SendTimerSync();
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

    private static void OnTimerOut(S2C_timer_out response)
    {
        if (response.data is not { } data)
        {
            LogUtil.LogError("[NetTimeCtrl]pack data is not S2C_timer_out");
            return;
        }
        // One that the game has deleted, or made longer, while the server could not hear it.
        if (Timers.FindNetTimer(data.id) is not { } timer)
            return;
        if (timer.timeout > data.timeout)
        {
            Timers.MoveToLocal(data.id!);
            NetTimerModel.Save();
            return;
        }
        Timers.RemoveNetTimer(data.id);
        Complete(data.id, data.timeout, data.data);
    }

    private void OnTimerSync(S2C_timer_sync response)
    {
        if (!string.IsNullOrEmpty(response.err) || response.data is not { } data)
        {
            LogUtil.Log("[NetTimeCtrl] Sync Err:" + response.err);
            return;
        }
        minServerTimeout = data.min_timeout;
        maxServerTimers = data.max_count;
        var isAnswer = syncs.TryDequeue(out var sync);
        TakeServerTimers(data.timers ?? []);
        if (IsSynced && isAnswer)
            SettleLostTimers(sync.Expected.Except((data.timers ?? []).Select(static timer => timer?.id)));
        if (!IsSynced)
        {
            Timers.LoadLocalTimers();
            IsSynced = true;
            CtrlDispatcher.Dispatch(CtrlMsg.NetTimersSynced);
        }
        if (!isAnswer)
            return;
        LogUtil.Log("[NetTimeCtrl]NetTimer Sync");
        sync.Callback?.Invoke();
    }

    /// <summary>What the server does not know has ended while nobody heard it, or never reached it. The rest of that one is counted here.</summary>
    private static void SettleLostTimers(IEnumerable<string?> lost)
    {
        foreach (var id in lost)
        {
            if (Timers.FindNetTimer(id) is not { isLocal: false } timer)
                continue;
            if (timer.elapsed < timer.timeout)
            {
                Timers.MoveToLocal(id!);
                NetTimerModel.Save();
                continue;
            }
            Timers.RemoveNetTimer(id);
            Complete(id, timer.timeout, timer.data);
        }
    }

    private void TakeServerTimers(List<TimerData> timers)
    {
        for (var i = 0; i < timers.Count; i++)
        {
            if (timers[i] is not { id: not null } known)
            {
                LogUtil.LogError("[NetTimerCtrl] pack error,timers null cnt:" + i);
                continue;
            }
            var timer = new NetTimerData
            {
                id = known.id,
                outlineRun = true,
                startTimeStamp = TimeMgr.Instance.GetServerTimestamp() - known.elapsed,
                timeout = known.timeout,
                elapsed = known.elapsed,
                data = known.data,
            };
            if (!IsSynced)
                Timers.AddTimer(timer, isStored: false);
            else if (!isCatchingUp || !SayAgain(timer))
                Timers.ReplaceServerTimer(timer);
        }
        isCatchingUp = false;
    }

    /// <summary>True when the game knows better than the server how long a timer runs, or that it is gone.</summary>
    private static bool SayAgain(NetTimerData known)
    {
        if (Timers.FindNetTimer(known.id) is not { isLocal: false } timer)
            SendTimerDel([known.id!]);
        else if (timer.timeout != known.timeout)
            SendTimerAdd(timer);
        else
            return false;
        return true;
    }
}
