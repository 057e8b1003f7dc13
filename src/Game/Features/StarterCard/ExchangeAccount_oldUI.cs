using static Quillmoor.NM_threeDay_excitation;

namespace Quillmoor;

/// <summary>A form for the first card, in which the player enters the account twice.</summary>
public sealed class ExchangeAccount_oldUI : BaseUI<com_account>
{
    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnCreate()
    {
        Panel.Confirm.OnClick(Confirm);
        ExchangeUtil.ShowCountryCard(Panel.Icon, Panel.Brand);
        if (AccountRules.GetExample() is { Length: > 0 } example)
            Panel.Account.Prompt = Panel.AccountAgain.Prompt = example;
    }

    private void Confirm()
    {
        var (account, repeated) = (Panel.Account.Text, Panel.AccountAgain.Text);
        if (AccountRules.FindFault(account, repeated) is { } fault)
        {
            CommonUtil.Instance.ShowTips(LangueText.GetText(fault));
            return;
        }
        PlayerDataMgr.Instance.account_old = account;
        UICtrlDispatcher.Dispatch(UICtrlMsg.StarterAccountChanged);
        UICtrlDispatcher.Dispatch(UICtrlMsg.ExchangeAccountTips_oldOpen);
        RequestClose();
    }
}

public sealed class ExchangeAccount_oldUICtrl() : StarterCardCtrl<ExchangeAccount_oldUI>(UICtrlMsg.ExchangeAccount_oldOpen, UICtrlMsg.ExchangeAccount_oldClose)
{
    public override void OpenUI()
    {
        base.OpenUI();
        ComeToFront();
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        AppDispatcher.AddListener(AppMsg.UIOpened, StayInFront);
    }

    /// <summary>Keeps the form in front if the card is finished while the player types.</summary>
    private void StayInFront(BaseUI opened)
    {
        if (opened is ExchangeConfirm_oldUI)
            ComeToFront();
    }

    private void ComeToFront() => UIMgr.Instance.SetUILayerAddTop(View?.Root, UILayer.Top);
}
