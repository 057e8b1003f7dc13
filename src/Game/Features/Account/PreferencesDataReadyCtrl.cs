namespace Quillmoor;

/// <summary>Counts days and starts, and announces a new day: when the main scene opens, or at midnight.</summary>
public sealed class PreferencesDataReadyCtrl : BaseCtrl
{
    private readonly List<Msg> news = [];

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.PreferencesReady, OnDataReady);
        CtrlDispatcher.AddListener(CtrlMsg.ServerTimeUpdated, OnTime);
        CtrlDispatcher.AddListener(CtrlMsg.ReLoginDone, OnLoginAgain);
        // Runs before all other listeners, so that they already see the new day.
        CtrlDispatcher.AddPriorityListener(CtrlMsg.MainSceneStart, SendNews);
    }

    private void OnDataReady()
    {
        if (Model<LoginModel>().data is not { } login)
            return;
        FutureTimes.Mend();
        if (!BeginDay(login.now))
            Player.loginGameTodayTimes++;
        if (BeginLoginDay(login.login_days))
        {
            news.Add(CtrlMsg.NewLoginDay);
            CtrlDispatcher.Dispatch(CtrlMsg.LoginDaysChanged);
        }
        Player.gameStartCount++;
    }

    /// <summary>Handles a login after midnight in a running game.</summary>
    private static void OnLoginAgain()
    {
        if (!BeginLoginDay(Model<LoginModel>().loginDays))
            return;
        CtrlDispatcher.Dispatch(CtrlMsg.NewLoginDay);
        CtrlDispatcher.Dispatch(CtrlMsg.LoginDaysChanged);
    }

    /// <summary>Returns true if the server has counted a new login day.</summary>
    private static bool BeginLoginDay(int days)
    {
        var isNew = Player.lastLoginDays != days;
        Player.lastLoginDays = days;
        return isNew;
    }

    private void OnTime()
    {
        if (!NetState.Instance.IsMainSceneShown)
            return;
        FutureTimes.Mend();
        if (!BeginDay(TimeMgr.Instance.GetServerTimestamp()))
            return;
        SendNews();
        LoginCtrl.Instance.LoginForNewDay();
    }

    /// <summary>Returns true if a new day has begun. A day does not end before the server has paid its claimed tasks.</summary>
    private bool BeginDay(long now)
    {
        if (Player.claim_dailytasks.Count > 0 && Player.IsUnconfirmed(nameof(Player.claim_dailytasks)))
            return false;
        _ = DateOnly.TryParseExact(Player.date, "yyyyMMdd", out var day);
        var isNew = SteadyTime.BeginDay(ref day, DateOnly.FromDateTime(TimeMgr.TimestampToDateTime(now)));
        Player.date = TimeMgr.FormatCompactDate(day.ToDateTime(default));
        if (!isNew)
            return false;
        Player.loginGameTodayTimes = 1;
        TaskProgressMgr.Instance.StartDay();
        news.Add(CtrlMsg.NewDay);
        GameFlags.Instance.IsNewDay = true;
        return true;
    }

    private void SendNews()
    {
        foreach (var msg in news)
            CtrlDispatcher.Dispatch(msg);
        news.Clear();
    }
}
