using static Quillmoor.NM_invite;

namespace Quillmoor;

/// <summary>Shows the player's invitation code, an entry for a friend's code and the rewards for invited friends.</summary>
public sealed class NewMakeup_InviteUI : BaseUI<com_invite>
{
    private static InviteService Invite => InviteService.Instance;

    protected override void OnConfig(UIInfo info) => info.SetPopup(animated: false);

    protected override void OnCreate()
    {
        Panel.CopyCode.OnClick(static () => Invite.Copy(Invite.GetInviteCode(), "Copy code succeed!"));
        Panel.CopyLink.OnClick(static () => Invite.Copy(Invite.GetInviteLink(), "Copy link succeed!"));
        Panel.Share.OnClick(Invite.Share);
        Panel.WakeUp.Visible = FeatureSwitch.isOpenWakeUp;
        Panel.WakeUp.OnClick(() =>
        {
            RequestClose();
            UICtrlDispatcher.Dispatch(UICtrlMsg.WakeUpOpen);
        });
        Panel.Entry.Confirm.OnClick(() => Ctrl<NewMakeup_InviteUICtrl>().SubmitInviteCode(Panel.Entry.Code.Text));
        Panel.Code.SetText(Invite.GetInviteCode());
    }

    protected override void OnOpen() => Refresh();

    protected override void OnLanguageChanged() => Refresh();

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.GiftsSwitchChanged, Refresh);
        CtrlDispatcher.AddListener(CtrlMsg.InfoUpdated, Refresh);
        UICtrlDispatcher.AddListener(UICtrlMsg.InviteExchangeFinished, Refresh);
        UICtrlDispatcher.AddListener(UICtrlMsg.InviteRewardRequested, Refresh);
    }

    private void Refresh()
    {
        Panel.Entry.Code.Prompt = LangueText.GetText("A friend's code");
        Panel.Link.SetText(Invite.GetInviteLink());
        Panel.Count.SetText(Invite.GetInviteCount());
        Panel.Entry.Bonus.SetText("+" + Invite.GetInvitedCredit().ToString(CultureInfo.InvariantCulture));
        Panel.Entry.StatePage.SelectedIndex = Invite.IsInvited() ? 1 : 0;
        Panel.GiftsPage.SelectedIndex = CommonUtil.Instance.IsGiftsOn() ? 0 : 1;
        Panel.Rewards.ShowRows<InviteRewardItem>(Model<NewMakeup_InviteModel>().GetRows());
    }

    private sealed class InviteRewardItem : BaseItem<com_card, InviteVO>
    {
        private const string Task = "[color=#9a5a1c]invite [color=#0b6bd0][size=28]{0}[/size][/color] friends[/color]";

        private static NewMakeup_InviteModel Invites => Model<NewMakeup_InviteModel>();

        protected override void OnCreate() => View!.Claim.OnClick(() => Invites.Claim(Data));

        public override void Refresh()
        {
            View!.StatePage.SelectedIndex = Invites.IsClaimed(Data) ? 1 : 0;
            View.Card.Texture = ExchangeUtil.GetCountryCard(slot: 1);
            View.Value.SetText(ExchangeUtil.GetLocalMoneyText(Data.PayPalCardPrice, roundOff: true));
            View.Task.SetText(LangueText.GetText(LangueVOSKey.invite_1, Task).Replace("{0}", Data.InviteNum.ToString(CultureInfo.InvariantCulture)));
            View.Progress.Value = NewMakeup_InviteModel.GetProgress(Data) * 100;
            View.Count.SetText(Math.Min(Invite.GetInviteCount(), Data.InviteNum) + "/" + Data.InviteNum);
            View.Claim.Enabled = Invites.IsClaimable(Data);
        }
    }
}
