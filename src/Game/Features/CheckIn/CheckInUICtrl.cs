namespace Quillmoor;

/// <summary>Opens the check-in and claims today's reward from the server.</summary>
public sealed class CheckInUICtrl() : StartPopupCtrl<CheckInUI>(UICtrlMsg.CheckInOpen, UICtrlMsg.CheckInClose, CtrlMsg.PopupCheckIn)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenCheckIn;

    public void CheckIn()
    {
        ChannelMgr.Instance.SendEvent(EventNames.checkin_ui_checkin_btn_click);
        if (!AwaitedRequest.IsPossible())
            return;
        if (CheckInUtil.Instance.GetTodayAdKind() == CheckInAdKind.Video)
            RewardUtil.WatchVideo(OnVideo);
        else
            SendCheckIn();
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
        var (reward, credit, popup) = (CheckInUtil.Instance.GetTodayReward(), PlayerDataMgr.Instance.Credit, View);
        View?.Credits.Expect();
        Payments.Instance.Order(new C2S_daily_check_in(), refusal =>
        {
            if (refusal == null)
            {
                View?.Credits.Fly(reward, from: credit, () => CloseUnlessReopened(popup));
                return;
            }
            ChannelMgr.Instance.SendEvent(EventNames.checkin_ui_checkin_btn_click_failed);
            View?.Credits.Expect(false);
        });
    }

    /// <summary>Closes the popup after its reward, unless the player has closed and reopened it meanwhile.</summary>
    private void CloseUnlessReopened(CheckInUI? popup)
    {
        if (View == popup)
            CloseUI();
    }
}
