namespace Quillmoor;

/// <summary>Counts days and starts, and announces a new day: when the main scene opens, or at midnight.</summary>
public sealed class PreferencesDataReadyCtrl : BaseCtrl
{
    private const string DateFormat = "yyyyMMdd";

    /// <summary>Seconds by which the clocks of game and server may differ.</summary>
    private const int ClockTolerance = 60;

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
        FixFutureTimes();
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
        FixFutureTimes();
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
        var today = DateOnly.FromDateTime(TimeMgr.TimestampToDateTime(now));
        (var isNew, var last, var replaced) = SteadyTime.CountDay(ReadDate(Player.date), ReadDate(Player.replacedDate), today);
        Player.date = FormatDate(last);
        Player.replacedDate = FormatDate(replaced);
        if (!isNew)
            return false;
        Player.loginGameTodayTimes = 1;
        TaskProgressMgr.Instance.StartDay();
        news.Add(CtrlMsg.NewDay);
        GameFlags.Instance.IsNewDay = true;
        return true;
    }

    private static DateOnly ReadDate(string text) => DateOnly.TryParseExact(text, DateFormat, out var date) ? date : default;

    private static string FormatDate(DateOnly date) => date == default ? "" : date.ToString(DateFormat, CultureInfo.InvariantCulture);

    private static void FixFutureTimes()
    {
        foreach (var name in FutureTimes.Fix(Player.GetPreferences(), ExchangeUtil.GetNowSeconds(), ClockTolerance))
            Player.SaveField(name);
    }

    private void SendNews()
    {
        foreach (var msg in news)
            CtrlDispatcher.Dispatch(msg);
        news.Clear();
    }
}
