namespace Quillmoor;

/// <summary>Counts days and starts, and tells the game of a new day: once the main scene shows, or at midnight while it does.</summary>
public sealed class PreferencesDataReadyCtrl : BaseCtrl
{
    private readonly List<Msg> news = [];

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.PreferencesReady, OnDataReady);
        CtrlDispatcher.AddListener(CtrlMsg.ServerTimeUpdated, OnTime);
        // Before all others, so that they begin with the new day.
        CtrlDispatcher.AddPriorityListener(CtrlMsg.MainSceneStart, SendNews);
    }

    private void OnDataReady()
    {
        if (Model<LoginModel>().data is not { } login)
            return;
        if (!BeginDay(login.now))
            Player.loginGameTodayTimes++;
        if (Player.lastLoginDays != login.login_days)
        {
            Player.lastLoginDays = login.login_days;
            news.Add(CtrlMsg.NewLoginDay);
            CtrlDispatcher.Dispatch(CtrlMsg.LoginDaysChanged);
        }
        Player.gameStartCount++;
    }

    private void OnTime()
    {
        if (NetState.Instance.IsMainSceneShown && BeginDay(TimeMgr.Instance.GetServerTimestamp()))
            SendNews();
    }

    /// <summary>False while it is still the day of the last call.</summary>
    private bool BeginDay(long now)
    {
        var today = TimeMgr.FormatCompactDate(TimeMgr.TimestampToDateTime(now));
        if (Player.date == today)
            return false;
        Player.date = today;
        Player.loginGameTodayTimes = 1;
        TaskProgressMgr.Instance.StartDay();
        news.Add(CtrlMsg.NewDay);
        return true;
    }

    private void SendNews()
    {
        foreach (var msg in news)
            CtrlDispatcher.Dispatch(msg);
        news.Clear();
    }
}
