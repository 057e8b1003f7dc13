using static Quillmoor.G017_comboBonus;

namespace Quillmoor;

/// <summary>Offers cash for a large group of blocks.</summary>
public sealed class ComboBonusUI : BaseUI<com_comboBonus>
{
    private CashOffer offer = null!;

    protected override void OnConfig(UIInfo info) => info.SetPopup(sound: GameAudioConst.PrizePopup);

    protected override void OnCreate() => Panel.Receive.OnClick(() => offer.Claim(this));

    protected override void OnOpenBefore() => offer = new CashOffer(this);

    protected override void OnOpen() => offer.Show(Panel.Amount, Panel.CountryIcon, Panel.Card, Panel.Explain, Panel.Receive);
}

public sealed class ComboBonusUICtrl() : AwaitedCtrl<ComboBonusUI>(UICtrlMsg.ComboBonusOpen, UICtrlMsg.ComboBonusClose)
{
    protected override bool CanOpen => CommonUtil.Instance.IsGiftsOn();
}
