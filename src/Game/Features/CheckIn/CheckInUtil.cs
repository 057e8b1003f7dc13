namespace Quillmoor;

/// <summary>The ad that the player watches for a day's reward.</summary>
public enum CheckInAdKind
{
    Null = 1,
    interstitial = 2,
    Video = 3,
}

/// <summary>The player's progress through the daily check-in. The server counts the days.</summary>
public sealed class CheckInUtil : Singleton<CheckInUtil>
{
    private const int Week = 7;

    public BasicDailyCheckIn GetDailyCheckIn() => CommonUtil.Instance.GetInfo().basic?.daily_check_in ?? new();

    public int GetDay() => GetDailyCheckIn().day;

    public int GetDayCount() => CheckInVOModel.Instance.GetCount();

    public bool IsFirstWeek() => GetDay() < Week;

    /// <summary>Returns false once the reward of the last day is claimed.</summary>
    public bool CanCheckIn() => GetDay() < GetDayCount() && (GetDay() != GetDayCount() - 1 || GetDailyCheckIn().next_time <= 0);

    public bool IsTodayDone() => !CanCheckIn() || GetDailyCheckIn().next_time != 0;

    public int GetShownDays() => Math.Min(GetDay() + (IsTodayDone() ? 1 : 0), GetDayCount());

    public int GetCurrentDayNo() => Math.Min(GetDay() + 1, GetDayCount());

    public int GetTodayReward() => CanCheckIn() ? GetReward(GetDay() + 1) : 0;

    public int GetTomorrowReward() => CanCheckIn() ? GetReward(GetDay() + 2) : 0;

    public int GetReward(int day) => CheckInVOModel.Instance.GetVO(Math.Min(day, GetDayCount()))?.reward ?? 0;

    public CheckInAdKind GetDayAdKind(int day) => CheckInVOModel.Instance.HasId(day)
        ? CheckInVOModel.Instance.GetVO(day) switch
        {
            { interstitial: 1, video: 0 } => CheckInAdKind.interstitial,
            { interstitial: 0, video: 1 } => CheckInAdKind.Video,
            _ => CheckInAdKind.Null,
        }
        : CheckInAdKind.Null;

    public CheckInAdKind GetTodayAdKind() => GetDayAdKind(GetCurrentDayNo());
}
