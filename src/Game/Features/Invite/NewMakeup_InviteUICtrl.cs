namespace Quillmoor;

/// <summary>Opens the invitation screen and sends the code of the friend who invited the player.</summary>
public sealed class NewMakeup_InviteUICtrl() : GuidedScreenCtrl<NewMakeup_InviteUI>(UICtrlMsg.NewMakeup_InviteOpen, UICtrlMsg.NewMakeup_InviteClose)
{
    private const int CodeLength = 7;

    protected override bool CanOpen => Model<LoginModel>().IsFunctionEnabled() && base.CanOpen;

    public void SubmitInviteCode(string code)
    {
        if (code.Length != CodeLength)
        {
            CommonUtil.Instance.ShowTips(LangueText.GetText("Please input correct code"));
            return;
        }
        Model<NewMakeup_InviteModel>().LastSubmittedCode = code;
        Payments.Instance.Order(new C2S_invited { data = new() { code = code } });
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddListener(CtrlMsg.GiftsSwitchChanged, LogGiftsOff);
        // Replaces the other invitation screen if that one is switched off.
        if (!FeatureSwitch.isOpenInvite)
            UICtrlDispatcher.AddListener(UICtrlMsg.InviteOpen, OpenUI);
    }

    private static void LogGiftsOff()
    {
        if (!CommonUtil.Instance.IsGiftsOn())
            LogUtil.LogError("黑名单，无法得到首次邀请奖励");
    }
}
