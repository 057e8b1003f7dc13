using static Quillmoor.G016_superReward;

namespace Quillmoor;

/// <summary>The super reward. It offers cash like the combo bonus.</summary>
public sealed class CombSpecialUI : BaseUI<com_superReward>
{
    private CashOffer offer = null!;

    protected override void OnConfig(UIInfo info) => info.SetPopup(sound: GameAudioConst.PrizePopup);

    protected override void OnCreate() => Panel.Receive.SetClick(() => offer.Claim(this));

    protected override void OnOpenBefore() => offer = new CashOffer(this);

    protected override void OnOpen() => offer.Show(Panel.Amount, Panel.CountryIcon, Panel.Card, Panel.Explain, Panel.Receive);
}

/// <summary>Counts every request, even if the cash features are off and the popup does not open.</summary>
public sealed class CombSpecialUICtrl() : ScreenCtrl<CombSpecialUI>(UICtrlMsg.CombSpecialOpen, UICtrlMsg.CombSpecialClose)
{
    private const double Delay = 0.5;

    public override void OpenUI() => TimerUtil.GetRealtimeSimpleTimer().AddTimer(Delay, () =>
    {
        PlayerDataMgr.Instance.combSpecialCount++;
        if (CommonUtil.Instance.IsGiftsOn())
            base.OpenUI();
    });
}
