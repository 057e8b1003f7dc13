namespace Quillmoor;

/// <summary>Reminds inactive friends of the game after a video, and collects the reward.</summary>
public sealed class WakeUpUICtrl() : ScreenCtrl<WakeUpUI>(UICtrlMsg.WakeUpOpen, UICtrlMsg.WakeUpClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenWakeUp;

    public override void OpenUI()
    {
        base.OpenUI();
        WSNetMgr.Instance.Send(new C2S_info { data = new() { fields = [C2S_info.rank_commision] } });
    }

    public void WakeUp()
    {
        if (!AwaitedRequest.IsPossible())
            return;
        ChannelMgr.Instance.SendEvent(EventNames.wakeUp_ui_wakeup_btn_click);
        RewardUtil.WatchVideoSucceed(() =>
        {
            View?.Credits.Expect();
            Payments.Instance.Pay(new C2S_invite_wakeup());
            Payments.Instance.Order(new C2S_invite_wakeup_collect(), refusal =>
            {
                if (refusal != null)
                    View?.Credits.Expect(false);
            });
        });
    }

    protected override void AddServerListeners() => WSNetDispatcher.Instance.AddListener<S2C_invite_wakeup_collect>(OnCollected);

    /// <summary>Shows the collected reward. The server sends the new numbers afterwards.</summary>
    private void OnCollected(S2C_invite_wakeup_collect answer)
    {
        var (reward, credit) = (InviteService.Instance.GetPendingReward(), PlayerDataMgr.Instance.Credit);
        if (!string.IsNullOrEmpty(answer.err) || reward <= 0)
        {
            View?.Credits.Expect(false);
            return;
        }
        CommonUtil.Instance.ShowInterstitialCongratulateView("congratulation_diamond", reward, LangueText.GetText("You've got {0} Coins"), () =>
        {
            View?.Credits.Fly(reward, from: credit);
            UICtrlDispatcher.Dispatch(UICtrlMsg.CommonCongratulationClose);
        });
        ChannelMgr.Instance.SendEvent(EventNames.wakeUp_ui_wakeup_btn_click_success);
    }
}
