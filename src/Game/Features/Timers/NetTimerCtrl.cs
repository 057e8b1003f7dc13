namespace Quillmoor;

/// <summary>
/// Countdowns of the game's features, in seconds. <see cref="ServerTimers"/> passes long ones to the server, which also counts while the game is
/// closed.
/// </summary>
public sealed class NetTimerCtrl : BaseCtrl
{
    private const string IdPrefix = "NetTimer";
    private const int ClockTolerance = 30;

    /// <summary>Seconds between two saves of the elapsed time.</summary>
    private const int KeepInterval = 10;

    private ServerTimers server = null!;
    private TimerTask? tick;
    private int ticks;

    public static NetTimerCtrl Instance => ModuleMgr.GetCtrl<NetTimerCtrl>();

    /// <summary>True once the server has reported its timers.</summary>
    public bool IsSynced => server.IsSynced;

    private static NetTimerModel Timers => Model<NetTimerModel>();

    /// <summary>Starts a countdown. At its end <see cref="NetTimerDispatcher"/> delivers the data under its tag.</summary>
    /// <param name="outlineRun">True if it also runs while the game is closed.</param>
    public NetTimerData? AddTimer(int timeout, TimerCallBackData data, bool outlineRun)
    {
        var timer = CreateTimerData(outlineRun, timeout, data);
        timer.isLocal = !server.TryKeep(timer);
        LogUtil.LogFormat(timer.isLocal ? "[NetTimerCtrl] Timer Add {0}" : "[NetTimerCtrl] Net Timer Add {0}", timer);
        if (Timers.AddTimer(timer, isStored: true))
            return timer;
        LogUtil.LogError("[NetTimerCtrl] Timer Error, id repeat!");
        return null;
    }

    /// <summary>Starts a countdown that ends with the game.</summary>
    public static NetTimerData? AddLocalTimer(int timeout, TimerCallBackData data)
    {
        var timer = CreateTimerData(outlineRun: false, timeout, data);
        if (Timers.AddTimer(timer, isStored: false))
            return timer;
        LogUtil.LogError("[NetTimerCtrl] id repeat!");
        return null;
    }

    public static NetTimerData? GetTimer(string? id) => Timers.FindNetTimer(id);

    /// <summary>Extends a running countdown, or shortens it if <paramref name="seconds"/> is negative. Returns false if it has ended.</summary>
    public bool ExtendTimer(string? id, int seconds)
    {
        if (seconds == 0)
            return true;
        if (GetTimer(id) is not { } timer || timer.elapsed >= timer.timeout)
            return false;
        timer.timeout = Math.Max(timer.timeout + seconds, 1);
        server.Update(timer);
        NetTimerModel.Save();
        return true;
    }

    /// <summary>Ends a countdown without notifying its feature.</summary>
    public static void DeleteTimer(string id)
    {
        if (Timers.RemoveNetTimer(id) is { isLocal: false })
            ServerTimers.Delete(id);
    }

    /// <summary>Asks the server for its timers: those with the given ids, or all.</summary>
    public bool SendTimerSync(List<string>? ids = null, Action? callback = null) => server.Sync(ids, callback);

    protected override void BindManagers() => server = new ServerTimers(Timers, Complete);

    protected override void AddListeners()
    {
        CtrlDispatcher.AddPriorityListener(CtrlMsg.PreferencesReady, OnSyncTimer);
        CtrlDispatcher.AddListener(CtrlMsg.ReLoginDone, SyncAfterLoss);
        AppDispatcher.AddPriorityListener(AppMsg.ApplicationPause, Timers.KeepElapsed);
        AppDispatcher.AddPriorityListener(AppMsg.ApplicationQuit, Timers.KeepElapsed);
    }

    protected override void AddServerListeners() => server.AddListeners();

    /// <summary>Starts counting at once if the module was switched off and on again.</summary>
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

    private static NetTimerData CreateTimerData(bool outlineRun, int timeout, TimerCallBackData data)
    {
        var local = TimeMgr.Instance.GetLocalTimestamp();
        var server = TimeMgr.Instance.ServerTime;
        return new NetTimerData
        {
            id = UniqueNameUtil.Next(IdPrefix),
            isLocal = true,
            outlineRun = outlineRun,
            startTimeStamp = Math.Abs(local - server) < ClockTolerance ? local : server,
            timeout = timeout,
            data = data,
        };
    }

    private void OnSyncTimer()
    {
        if (tick != null)
            return;
        LogUtil.Log("[NetTimerCtrl]OnSyncTimer");
        SendTimerSync();
        tick = TimerUtil.GetTimer().AddLoopTimer(1, _ => TickTimers());
    }

    private void SyncAfterLoss()
    {
        if (tick != null)
            server.SyncAfterLoss();
    }

    private void TickTimers()
    {
        if (++ticks % KeepInterval == 0)
            Timers.KeepElapsed();
        var now = TimeMgr.Instance.GetServerTimestamp();
        foreach (var timer in Timers.LocalTimers.ToArray())
        {
            timer.elapsed++;
            // The next start adds the time since then.
            timer.startTimeStamp = now;
            // The end of another timer may have removed this one.
            if (timer.elapsed >= timer.timeout && Timers.RemoveNetTimer(timer.id) != null)
                Complete(timer);
        }
        foreach (var timer in Timers.ServerTimers)
            timer.elapsed++;
    }

    private static void Complete(NetTimerData timer)
    {
        if (timer.data?.tag is not { } tag)
        {
            LogUtil.Log("[NetTimeCtrl] TimeData is not TimeCallBackData, data:{0}");
            return;
        }
        // A failing listener must not stop the other countdowns.
        GameRun.Current.Guard(() => NetTimerDispatcher.Instance.Dispatch(tag, timer.data), nameof(NetTimerCtrl));
        LogUtil.LogFormat("[NetTimeCtrl] TimerComplete id={0} timeout={1}", timer.id, timer.timeout);
    }
}
