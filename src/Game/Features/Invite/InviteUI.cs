using static Quillmoor.C501_invite;

namespace Quillmoor;

/// <summary>Shows the player's invitation code and link, and the rewards earned by invited friends.</summary>
public sealed class InviteUI : BaseUI<com_invite>
{
    private CreditBar credits = null!;

    private static InviteService Invite => InviteService.Instance;

    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnCreate()
    {
        credits = new CreditBar(Panel.Credits);
        Panel.Code.Copy.OnClick(static () => Copy(Invite.GetInviteCode(), "copy code succeed!", EventNames.invite_ui_invitecode_copy_btn_click));
        Panel.Link.Copy.OnClick(static () => Copy(Invite.GetInviteLink(), "copy link succeed!", EventNames.invite_ui_invite_link_copy_btn_click));
        Panel.Share.OnClick(Invite.Share);
        Panel.BeInvited.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.ReferralCodeOpen));
        Panel.WakeUp.Visible = FeatureSwitch.isOpenWakeUp;
        Panel.WakeUp.OnClick(() =>
        {
            UICtrlDispatcher.Dispatch(UICtrlMsg.WakeUpOpen);
            RequestClose();
        });
    }

    protected override void OnOpen()
    {
        credits.Refresh();
        Refresh();
    }

    protected override void OnLanguageChanged() => Refresh();

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.InfoUpdated, Refresh);
        ModelDispatcher.AddListener(ModelMsg.CreditChanged, credits.Refresh);
    }

    private static void Copy(string text, string hint, string eventName)
    {
        Invite.Copy(text, hint);
        ChannelMgr.Instance.SendEvent(eventName);
    }

    private void Refresh()
    {
        Panel.CashPage.SelectedIndex = Panel.Reward.CashPage.SelectedIndex = CommonUtil.Instance.IsGiftsOn() ? 1 : 0;
        Panel.Reward.Reward.SetText(Invite.GetRewardPerInviteText());
        Panel.Code.Code.SetText(Invite.GetInviteCode());
        Panel.Link.Link.SetText(Invite.GetInviteLink());
        Panel.BeInvited.Enabled = !Invite.IsInvited();
        Panel.BeInvited.Title = LangueText.GetText("BE  INVITED + {0}").Replace("{0}", Invite.GetInvitedCredit().ToString(CultureInfo.InvariantCulture));
        Panel.Count.SetText(Invite.GetInviteCount());
        Panel.Total.SetText(Invite.GetTotalRewardText());
    }
}

public sealed class InviteUICtrl() : ScreenCtrl<InviteUI>(UICtrlMsg.InviteOpen, UICtrlMsg.InviteClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenInvite;
}
