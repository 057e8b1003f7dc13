using static Quillmoor.NM_diamondExchange;

namespace Quillmoor;

/// <summary>Shows the card after an exchange of diamonds.</summary>
public sealed class ExchangeGift_DiamondUI : BaseUI<com_gift>
{
    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnOpen()
    {
        var offer = Ctrl<ExchangeGift_DiamondUICtrl>().Param;
        Panel.Value.SetText(ExchangeUtil.GetLocalMoneyText(offer.baseValue, roundOff: false));
        Panel.Card.Texture = ExchangeUtil.GetCountryCard(Exchange_DiamondCtrl.GetCardType(offer));
    }
}

public sealed class ExchangeGift_DiamondUICtrl() : ScreenCtrl<ExchangeGift_DiamondUI, DiamondRedeemVO>(UICtrlMsg.ExchangeGift_DiamondOpen, UICtrlMsg.ExchangeGift_DiamondClose);
