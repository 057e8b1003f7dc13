using static Quillmoor.CS606_sprintActivity;

namespace Quillmoor;

/// <summary>Lists the activities. Each row has a button that opens the activity.</summary>
public sealed class ActivityUI : BaseUI<com_sprintActivity>
{
    protected override void OnConfig(UIInfo info) => info.SetPopup(animated: false);

    protected override void OnOpen()
    {
        var activities = Model<ActivityModel>().Activities;
        Panel.RowsPage.SelectedIndex = activities.Count > 0 ? 0 : 1;
        Panel.Rows.ShowRows<ActivityItem>(activities);
    }

    protected override void OnLanguageChanged() => OnOpen();

    protected override void AddListeners() => CtrlDispatcher.AddListener(CtrlMsg.InfoUpdated, OnOpen);

    private sealed class ActivityItem : BaseItem<com_sprintActivityList, ShareConfigVO>
    {
        private static CheckInUtil Days => CheckInUtil.Instance;

        protected override void OnCreate() => View!.Go.OnClick(Go);

        public override void Refresh()
        {
            View!.Event.SetText(ActivityModel.GetTitle(Data.jump));
            View.Box.Icon.Url = CommonIconMgr.GetCommonIconUrl("icon_" + Data.jump.ToLowerInvariant());
            var left = Data.jump == ActivityModel.CheckIn ? Days.GetDayCount() - Days.GetShownDays() : -1;
            View.CountPage.SelectedIndex = left < 0 ? 0 : 1;
            View.Days.SetText(LangueText.GetText("In {0} Days").Replace("{0}", left.ToString(CultureInfo.InvariantCulture)));
            View.Go.Enabled = left != 0;
        }

        private void Go()
        {
            if (Data.jump == ActivityModel.CheckIn)
                UICtrlDispatcher.Dispatch(UICtrlMsg.CheckInOpen);
            else if (Data.jump == ActivityModel.Invite)
                UICtrlDispatcher.Dispatch(UICtrlMsg.InviteOpen);
            else if (ActivityModel.GetTitle(Data.jump).Length > 0)
                Channel.Current.OpenWebPage(Data.androidLink);
        }
    }
}

public sealed class ActivityUICtrl() : ScreenCtrl<ActivityUI>(UICtrlMsg.ActivityOpen, UICtrlMsg.ActivityClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenActivity;
}
