using static Quillmoor.NM_threeDay_excitation;

namespace Quillmoor;

/// <summary>The cash collected for the first card, and the time left.</summary>
public sealed class ExchangeCondition_oldUI : BaseUI<com_condition>
{
    private TimerTask timer = null!;

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup();
        info.MaskColor = new SKColor(0, 0, 0, 217);
    }

    protected override void OnCreate()
    {
        Panel.Account.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.ExchangeAccount_oldOpen));
        Panel.Receive.OnClick(RefuseYet);
        ExchangeUtil.ShowCountryCard(Panel.Icon, Panel.Brand);
    }

    protected override void OnOpen()
    {
        timer = TimerUtil.GetTimer().AddLoopTimer(1, _ => ShowTime());
        ShowTexts();
        ShowBalance();
    }

    protected override void OnClose() => timer.Remove();

    protected override void AddListeners()
    {
        ModelDispatcher.AddListener(ModelMsg.SpecCoinChanged, ShowBalance);
        UICtrlDispatcher.AddListener(UICtrlMsg.StarterAccountChanged, ShowTexts);
    }

    private static string Money(double dollars) => ExchangeUtil.GetLocalMoneyText(dollars, roundOff: false);

    private void ShowTexts()
    {
        Panel.Value.SetVar("value", Money(ExchangeCommonVOStatic.FrontValue));
        Panel.CardName.SetVar("name", ExchangeUtil.GetCardLocalVO().CardName);
        Panel.Receive.Account.SetText(Player.account_old);
        Panel.AccountPage.SelectedIndex = Panel.Receive.AccountPage.SelectedIndex = string.IsNullOrEmpty(Player.account_old) ? 0 : 1;
        ShowTime();
    }

    private void ShowTime() => Panel.Time.SetVar("time", TimeMgr.FormatHms(Exchange_oldModel.TimeLeft));

    private void ShowBalance()
    {
        Panel.Balance.SetText(Money(Player.Cash) + "/" + Money(ExchangeCommonVOStatic.FrontValue));
        Panel.Progress.Max = ExchangeCommonVOStatic.FrontValue;
        Panel.Progress.Value = Player.Cash;
        Panel.Receive.Grayed = !ExchangeUtil.HasCash(ExchangeCommonVOStatic.FrontValue);
    }

    /// <summary>Tells the player to collect more. This screen closes when the card is complete.</summary>
    private void RefuseYet()
    {
        CommonUtil.Instance.ShowTips(LangueText.GetText(LangueVOSKey.not_enough));
        RequestClose();
    }
}

public sealed class ExchangeCondition_oldUICtrl() : StarterCardCtrl<ExchangeCondition_oldUI>(UICtrlMsg.ExchangeCondition_oldOpen, UICtrlMsg.ExchangeCondition_oldClose)
{
    protected override bool IsQueued => true;

    protected override void AddListeners()
    {
        base.AddListeners();
        UICtrlDispatcher.AddListener(UICtrlMsg.StarterConditionFinished, GoOn);
    }

    /// <summary>Closes this screen and opens the next one of the offer, even if this one still waits for other popups.</summary>
    private void GoOn()
    {
        if (View == null)
            return;
        CloseUI();
        Exchange_oldModel.TryOpen();
    }
}
