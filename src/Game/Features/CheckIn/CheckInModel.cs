namespace Quillmoor;

/// <summary>The days that the check-in shows, and the time of the next reward.</summary>
public sealed class CheckInModel : BaseModel
{
    private BasicDailyCheckIn? lastState;

    public IReadOnlyList<int> WeekDays { get; } = [1, 2, 3, 4, 5, 6, 7];

    public IReadOnlyList<int> MilestoneDays { get; } = [7, 14, 21, 28, 29, 30];

    /// <summary>Server time of the next reward, in seconds.</summary>
    public long NextTime { get; private set; }

    protected override void AddListeners()
    {
        if (FeatureSwitch.isOpenCheckIn)
            CtrlDispatcher.AddPriorityListener(CtrlMsg.InfoUpdated, StoreNextTime);
    }

    /// <summary>Stores the time of the next reward. The server sends only the seconds until then.</summary>
    private void StoreNextTime()
    {
        var days = Model<InfoModel>().info.basic?.daily_check_in;
        if (days == lastState)
            return;
        lastState = days;
        NextTime = TimeMgr.Instance.GetServerTimestamp() + (days?.next_time ?? 0);
    }
}
