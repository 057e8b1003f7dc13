using static Quillmoor.CS604_checkIn;

namespace Quillmoor;

/// <summary>Shows the daily rewards of the first week. Later it shows the milestone days of the month.</summary>
public sealed class CheckInUI : BaseUI<com_checkIn>
{
    private CheckInModel model = null!;

    private static CheckInUtil Days => CheckInUtil.Instance;

    public CreditBar Credits { get; private set; } = null!;

    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup(sound: GameAudioConst.PrizePopup);
        info.NeedUpdate = true;
    }

    protected override void OnBindModels() => model = Model<CheckInModel>();

    protected override void OnCreate()
    {
        Credits = new CreditBar(Panel.Credits);
        Panel.Bottom.CheckIn.OnClick(Ctrl<CheckInUICtrl>().CheckIn);
    }

    protected override void OnOpen()
    {
        Credits.Refresh();
        Refresh();
    }

    protected override void OnLanguageChanged() => Refresh();

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.InfoUpdated, Refresh);
        ModelDispatcher.AddListener(ModelMsg.CreditChanged, Credits.Refresh);
    }

    protected override void OnRefresh() =>
        Panel.Bottom.Countdown.SetVar("value", TimeMgr.FormatHms(Math.Max(0, TimeMgr.Instance.GetRemainingSeconds(model.NextTime))));

    private void Refresh()
    {
        Panel.Progress.Value = 100.0 * Days.GetShownDays() / Days.GetDayCount();
        Panel.Count.SetText(Days.GetShownDays() + "/" + Days.GetDayCount());
        Panel.Map.WeekPage.SelectedIndex = Days.IsFirstWeek() ? 0 : 1;
        foreach (var (day, box) in (Days.IsFirstWeek() ? model.WeekDays : model.MilestoneDays).Zip(Panel.Map.Children.OfType<com_box>()))
            ShowDay(box, day);
        ShowNext(Panel.Bottom);
    }

    private static void ShowDay(com_box box, int day)
    {
        box.Day.SetText(LangueText.GetText("Days {0}").Replace("{0}", day.ToString(CultureInfo.InvariantCulture)));
        box.Reward.SetText("×" + Days.GetReward(day));
        box.DayPage.SelectedIndex = Days.GetShownDays() >= day ? 1 : 0;
        box.TodayPage.SelectedIndex = day == Days.GetCurrentDayNo() && !Days.IsTodayDone() ? 1 : 0;
        box.VideoPage.SelectedIndex = Days.GetDayAdKind(day) == CheckInAdKind.Video ? 1 : 0;
    }

    private static void ShowNext(com_bottomStatus bottom)
    {
        bottom.NextReward.SetText("×" + Days.GetTodayReward());
        bottom.LaterReward.SetText("×" + Days.GetTomorrowReward());
        bottom.NextPage.SelectedIndex = Days.GetCurrentDayNo() == Days.GetDayCount() ? 1 : 0;
        bottom.StatePage.SelectedPage = !Days.CanCheckIn() ? "over" : Days.IsTodayDone() ? "done" : "ready";
        bottom.CheckIn.WayPage.SelectedIndex = Days.GetTodayAdKind() == CheckInAdKind.Video ? 1 : 0;
    }
}
