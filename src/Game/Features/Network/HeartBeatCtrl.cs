namespace Quillmoor;

/// <summary>Sends a heartbeat every few seconds and sets the game's clock by the answers.</summary>
public sealed class HeartBeatCtrl : BaseCtrl
{
    private const string Delay = EventNames.networkavailable_delay;
    private const double DelayLimit = 60_000;

    private readonly C2S_heartbeat request = new();
    private bool isAnswered = true;
    private bool isClockSet;
    private TimerTask? timer;

    protected override void AddListeners()
    {
        AppDispatcher.AddLateListener(AppMsg.NetConnected, OnConnected);
        AppDispatcher.AddLateListener(AppMsg.NetClosed, StopBeating);
        CtrlDispatcher.AddLateListener(CtrlMsg.FirstLoginDone, SetClockByLogin);
        CtrlDispatcher.AddLateListener(CtrlMsg.ReLoginDone, SetClockByLogin);
        CtrlDispatcher.AddLateListener(CtrlMsg.OfflineLoginDone, SetClockByLogin);
    }

    protected override void AddServerListeners() => WSNetDispatcher.Instance.AddPriorityListener<S2C_heartbeat>(OnHeartbeat);

    protected override void OnDispose() => StopBeating();

    /// <summary>Sets the clock by the login, unless a heartbeat has set it since. The login may have waited for the player, so that its time is old.</summary>
    private void SetClockByLogin()
    {
        if (Model<LoginModel>().data is { } login)
            SetClock(isClockSet ? TimeMgr.Instance.GetServerTimestamp() : login.now);
    }

    private static void SetClock(long seconds)
    {
        TimeMgr.Instance.SyncServerTime(seconds);
        CtrlDispatcher.Dispatch(CtrlMsg.ServerTimeUpdated);
    }

    private void OnConnected()
    {
        isAnswered = true;
        isClockSet = false;
        StopBeating();
        WSNetMgr.Instance.ImmediateSend(request);
        // Uses real time, because the heartbeat continues while the game is paused.
        timer = TimerUtil.GetUnscaledTimer().AddLoopTimer(TimeMgr.HeartbeatInterval, _ => Beat());
    }

    private void StopBeating() => timer?.Stop();

    /// <summary>Sends the next heartbeat, unless the last one has no answer yet.</summary>
    private void Beat()
    {
        if (!isAnswered)
            return;
        isAnswered = false;
        if (WSNetMgr.Instance.ImmediateSend(request))
            ChannelMgr.Instance.StartTimedEvent(Delay);
    }

    private void OnHeartbeat(S2C_heartbeat response)
    {
        if (!string.IsNullOrEmpty(response.err) || response.data is not { } data)
            return;
        ChannelMgr.Instance.EndTimedEvent(Delay, DelayLimit, isLogged: false);
        isAnswered = isClockSet = true;
        SetClock(data.time);
    }
}
