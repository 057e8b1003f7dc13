namespace Quillmoor;

/// <summary>Counts days and starts when the player's record has come, and tells the game of a new day once the main scene shows.</summary>
public sealed class PreferencesDataReadyCtrl : BaseCtrl
{
    private readonly List<uint> news = [];

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.PreferencesReady, OnDataReady);
        // Before all others, so that they begin with the new day.
        CtrlDispatcher.AddPriorityListener(CtrlMsg.MainSceneStart, SendNews);
    }

    protected override void RemoveListeners()
    {
        CtrlDispatcher.RemoveListener(CtrlMsg.PreferencesReady, OnDataReady);
        CtrlDispatcher.RemovePriorityListener(CtrlMsg.MainSceneStart, SendNews);
    }

    private void OnDataReady()
    {
        if (Model<LoginModel>().data is not { } login)
            return;
        var player = PlayerDataMgr.Instance;
        var today = TimeMgr.TimestampToDateTime(login.now).ToString("yyyyMMdd", CultureInfo.InvariantCulture);
        if (player.date == today)
        {
            player.loginGameTodayTimes++;
        }
        else
        {
            player.date = today;
            player.loginGameTodayTimes = 1;
            TaskProgressMgr.Instance.StartDay();
            news.Add(CtrlMsg.NewDay);
        }

        if (player.lastLoginDays != login.login_days)
        {
            player.lastLoginDays = login.login_days;
            news.Add(CtrlMsg.NewLoginDay);
            CtrlDispatcher.Dispatch(CtrlMsg.LoginDaysChanged);
        }

        player.gameStartCount++;
    }

    private void SendNews()
    {
        foreach (var msg in news)
            CtrlDispatcher.Dispatch(msg);
        news.Clear();
    }
}
