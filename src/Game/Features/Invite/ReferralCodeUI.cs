using static Quillmoor.C501_invite;

namespace Quillmoor;

/// <summary>Asks for the code of the friend who invited the player.</summary>
public sealed class ReferralCodeUI : BaseUI<com_referralCodePop>
{
    public CreditBar Credits { get; private set; } = null!;

    /// <summary>Disables the button until the server has answered.</summary>
    public void WaitForAnswer()
    {
        Panel.Confirm.Enabled = false;
        Panel.ErrorPage.SelectedPage = "no";
        Credits.Expect();
    }

    public void ShowError(string reason)
    {
        EnableConfirm();
        Panel.ErrorPage.SelectedPage = "yes";
        Panel.Wrong.SetText(LangueText.GetText(reason));
    }

    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnCreate()
    {
        Credits = new CreditBar(Panel.Credits);
        Panel.Confirm.OnClick(() => Ctrl<ReferralCodeUICtrl>().Submit(Panel.Code.Text));
    }

    protected override void OnOpen()
    {
        Credits.Refresh();
        Panel.Reward.SetText("+ " + InviteService.Instance.GetInvitedCredit().ToString(CultureInfo.InvariantCulture));
    }

    protected override void AddListeners()
    {
        ModelDispatcher.AddListener(ModelMsg.CreditChanged, Credits.Refresh);
        AppDispatcher.AddListener(AppMsg.NetClosed, EnableConfirm);
    }

    /// <summary>Enables the button again after an error or a lost connection, so that the player can correct the code.</summary>
    private void EnableConfirm() => Panel.Confirm.Enabled = true;
}
