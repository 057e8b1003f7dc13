namespace Quillmoor;

/// <summary>Opens the daily rewards, also by itself at a start, and asks the server for that of today.</summary>
public sealed class CheckInUICtrl() : ScreenCtrl<CheckInUI>(UICtrlMsg.CheckInOpen, UICtrlMsg.CheckInClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenCheckIn;

    protected override bool IsQueued => true;

    /// <summary>The popups of a start go on.</summary>
    public override void CloseUI()
    {
        base.CloseUI();
        CtrlDispatcher.Dispatch(CtrlMsg.ContinuePopups);
    }

    public void CheckIn()
    {
        ChannelMgr.Instance.SendEvent(EventNames.checkin_ui_checkin_btn_click);
        if (!AwaitedOrder.IsPossible())
            return;
        if (CheckInUtil.Instance.GetTodayAdKind() == CheckInAdKind.Video)
            RewardUtil.WatchVideo(OnVideo);
        else
            SendCheckIn();
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddListener(CtrlMsg.PopupCheckIn, OpenUI);
    }

    private void OnVideo(bool hasPaid)
    {
        if (hasPaid)
        {
            SendCheckIn();
            return;
        }
        CommonUtil.Instance.ShowTips(LangueText.GetText("Play video fail,Can't check in"));
        ChannelMgr.Instance.SendEventParam(EventNames.checkin_ui_checkin_btn_click_video_failed, "CheckIn");
    }

    private void SendCheckIn()
    {
        var reward = CheckInUtil.Instance.GetTodayReward();
        View?.Credits.Expect();
        AwaitedOrder.Send(new C2S_daily_check_in { data = new() }, refusal =>
        {
            if (refusal == null)
            {
                View?.Credits.Fly(reward, CloseUI);
                return;
            }
            ChannelMgr.Instance.SendEvent(EventNames.checkin_ui_checkin_btn_click_failed);
            View?.Credits.Expect(false);
        });
    }
}
