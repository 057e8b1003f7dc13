namespace Quillmoor;

/// <summary>Opens the popup for a friend's code, sends the code to the server and shows the reward.</summary>
public sealed class ReferralCodeUICtrl()
    : StartPopupCtrl<ReferralCodeUI>(UICtrlMsg.ReferralCodeOpen, UICtrlMsg.ReferralCodeClose, CtrlMsg.PopupReferral)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenInvite;

    public void Submit(string code)
    {
        ChannelMgr.Instance.SendEvent(EventNames.invite_ui_invite_link_input_btn_click);
        if (code.Length == 0)
            View?.ShowError("Please input correct code");
        else
        {
            var credit = PlayerDataMgr.Instance.Credit;
            View?.WaitForAnswer();
            Payments.Instance.Order(new C2S_invited { data = new() { code = code } }, refusal => OnEnded(refusal, credit), tellsRefusal: false);
        }
    }

    private void OnEnded(string? refusal, int credit)
    {
        if (refusal != null)
        {
            Refuse(refusal);
            return;
        }
        var bonus = (int)InviteService.Instance.GetInvitedCredit();
        CommonUtil.Instance.ShowInterstitialCongratulateView("congratulation_diamond", bonus, LangueText.GetText("You've got {0} Coins"), () => Collect(bonus, credit));
        ChannelMgr.Instance.SendEvent(EventNames.invite_ui_invite_link_input_success);
    }

    /// <summary>Shows the reason in the popup, or as a toast if the player has closed the popup.</summary>
    private void Refuse(string reason)
    {
        if (View is not { } view)
        {
            CommonUtil.Instance.ShowTips(LangueText.GetText(reason));
            return;
        }
        view.Credits.Expect(false);
        view.ShowError(reason);
    }

    private void Collect(int bonus, int credit)
    {
        if (View is { } view)
            view.Credits.Fly(bonus, from: credit, End);
        else
            End();
    }

    private void End()
    {
        UICtrlDispatcher.Dispatch(UICtrlMsg.CommonCongratulationClose);
        CloseUI();
    }
}
