namespace Quillmoor;

/// <summary>Stores when the player leaves the game, and reports the time away on the return.</summary>
public sealed class OfflineTimeCtrl : BaseCtrl
{
    private const double ClockInterval = 10;

    private Timer? clock;

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    private static long Now => TimeMgr.Instance.GetServerTimestamp();

    protected override void AddListeners()
    {
        AppDispatcher.AddListener(AppMsg.ApplicationPause, SaveOfflineTime);
        AppDispatcher.AddListener(AppMsg.ApplicationQuit, SaveOfflineTime);
        MainThreadDispatcher.Instance.AddListener(MainThreadMsg.ApplicationResumeFromPause, ReportOfflineTime);
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneAfterStart, StartOnlineClock);
    }

    protected override void OnDispose() => clock?.ClearAll();

    private static void SaveOfflineTime()
    {
        if (!Player.IsLoaded)
            return;
        Player.offline_timestamp = Now;
        Player.FlushAll();
    }

    private static void ReportOfflineTime()
    {
        if (!Player.IsLoaded || Player.offline_timestamp == 0)
            return;
        CtrlDispatcher.Dispatch(CtrlMsg.AwayTime, Now - Player.offline_timestamp);
        Player.offline_timestamp = 0;
    }

    private void StartOnlineClock()
    {
        ReportOfflineTime();
        if (clock != null)
            return;
        clock = TimerMgr.Instance.CreateTimer(nameof(OfflineTimeCtrl), TimeType.Time);
        clock.AddLoopTimer(ClockInterval, static _ => MarkOnline());
        MarkOnline();
    }

    private static void MarkOnline() => Player.lastOnline_timestamp = Now;
}
