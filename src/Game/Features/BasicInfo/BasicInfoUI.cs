using static Quillmoor.CS609_basicInfo;

namespace Quillmoor;

/// <summary>A second row of balances: the credits and the cash that they can be exchanged for.</summary>
public sealed class BasicInfoUI : BaseUI<com_basicInfo>
{
    private const int RemindAgain = 12 * 3600;

    private static CommonUtil Account => CommonUtil.Instance;

    private com_propertyInfo Bar => Panel.Bar;

    protected override void OnConfig(UIInfo info) => info.Layer = UILayer.Top;

    protected override void OnCreate()
    {
        Panel.Opaque = false;
        Bar.Diamonds.OnClick(OpenCreditScreen);
        Bar.Cash.OnClick(static () => OpenRedeem(null, EventNames.sbasicInfo_cash_btn_click));
        Bar.RedeemTitle.OnClick(RedeemCredits);
    }

    protected override void OnOpen() => Refresh();

    protected override void OnLanguageChanged() => Refresh();

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.InfoUpdated, Refresh);
        CtrlDispatcher.AddListener(CtrlMsg.RewardAnimEnded, Refresh);
        ModelDispatcher.AddListener(ModelMsg.CreditChanged, Refresh);
        ModelDispatcher.AddListener(ModelMsg.UsdChanged, Refresh);
    }

    private static void OpenRedeem(RedeemPage? page, string eventName)
    {
        UICtrlDispatcher.Dispatch(UICtrlMsg.RedeemOpen, page);
        ChannelMgr.Instance.SendEvent(eventName);
    }

    private static void OpenCreditScreen()
    {
        if (Account.IsGiftsOn())
        {
            OpenRedeem(null, EventNames.basicInfo_diamond_btn_click);
            return;
        }
        UICtrlDispatcher.Dispatch(UICtrlMsg.InviteOpen);
        ChannelMgr.Instance.SendEvent(EventNames.basicInfo_diamond_btn_click);
    }

    private void RedeemCredits()
    {
        PlayerDataMgr.Instance.lastRedeemTitleTime = TimeMgr.Instance.GetServerTimestamp();
        Bar.RedeemPage.SelectedPage = "closed";
        UICtrlDispatcher.Dispatch(UICtrlMsg.RedeemOpen, RedeemPage.cash);
    }

    /// <summary>Shows the balances. Does nothing during a reward animation, because this method is called again at its end.</summary>
    private void Refresh()
    {
        if (GameFlags.Instance.IsRewardAnimPlaying)
            return;
        var isGiftsOn = Account.IsGiftsOn();
        var isReminding = TimeMgr.Instance.GetServerTimestamp() >= PlayerDataMgr.Instance.lastRedeemTitleTime + RemindAgain;
        Bar.CashPage.SelectedIndex = isGiftsOn ? 1 : 0;
        Bar.RedeemPage.SelectedPage = FeatureSwitch.isOpenRedeem && isReminding && Account.CanExchangeCredit() ? "open" : "closed";
        Bar.RedeemTitle.Visible = Bar.Cash.Visible = FeatureSwitch.isOpenRedeem;
        Bar.Diamonds.Visible = FeatureSwitch.isOpenRedeem || !isGiftsOn;
        Bar.Credit.SetText(Account.GetCreditText());
        Bar.Currency.SetText(Account.GetCurrency());
        Bar.CashAmount.SetText(Account.GetLocalCashText());
    }
}

public sealed class BasicInfoUICtrl() : ScreenCtrl<BasicInfoUI>(UICtrlMsg.BasicInfoOpen, UICtrlMsg.BasicInfoClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenBasicInfo;

    protected override void AddListeners()
    {
        base.AddListeners();
        CtrlDispatcher.AddListener(CtrlMsg.MainSceneInit, OpenUI);
    }
}
