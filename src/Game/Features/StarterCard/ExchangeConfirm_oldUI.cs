using static Quillmoor.NM_threeDay_excitation;

namespace Quillmoor;

/// <summary>The finished first card. The player can redeem it, which charges its value.</summary>
public sealed class ExchangeConfirm_oldUI : BaseUI<com_confirm>
{
    private const int DonePage = 1;

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnCreate()
    {
        Panel.Change.OnClick(OpenAccount);
        Panel.Cash.OnClick(TakeOut);
        Panel.Next.OnClick(GoToCards);
        ExchangeUtil.ShowCountryCard(Panel.Icon, Panel.Brand);
        Panel.Value.SetVar("value", ExchangeUtil.GetLocalMoneyText(Player.cardData_old.cardValue, roundOff: false));
        ShowAccount();
    }

    protected override void AddListeners() => UICtrlDispatcher.AddListener(UICtrlMsg.StarterAccountChanged, ShowAccount);

    private static void OpenAccount() => UICtrlDispatcher.Dispatch(UICtrlMsg.ExchangeAccount_oldOpen);

    private void ShowAccount()
    {
        Panel.Account.SetText(Player.account_old);
        Panel.AccountPage.SelectedIndex = string.IsNullOrEmpty(Player.account_old) ? 0 : 1;
    }

    private void GoToCards()
    {
        RequestClose();
        ExchangeUtil.OpenExchangeMain();
    }

    private void TakeOut()
    {
        if (string.IsNullOrEmpty(Player.account_old))
        {
            OpenAccount();
            CommonUtil.Instance.ShowTips(LangueText.GetText("Please Bind Account"));
            return;
        }
        // The server may have processed an earlier order after a lost connection.
        if (Player.isEnd_old)
        {
            Finish();
            return;
        }
        var cost = Player.cardData_old.cardValue;
        Model<Exchange_oldModel>().TakeOut(isDone =>
        {
            if (isDone && !IsClosed)
                RewardUtil.ShowPPAnimStatic(Finish, -cost);
        });
    }

    private void Finish()
    {
        if (!IsClosed)
            Panel.StatePage.SelectedIndex = DonePage;
    }
}

public sealed class ExchangeConfirm_oldUICtrl() : StarterCardCtrl<ExchangeConfirm_oldUI>(UICtrlMsg.ExchangeConfirm_oldOpen, UICtrlMsg.ExchangeConfirm_oldClose)
{
    protected override bool IsQueued => true;
}
