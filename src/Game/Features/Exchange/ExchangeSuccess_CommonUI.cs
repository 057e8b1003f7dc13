using static Quillmoor.NM_makeupProcedure;

namespace Quillmoor;

/// <summary>Shows the card after an exchange.</summary>
public sealed class ExchangeSuccess_CommonUI : BaseUI<com_rewardsSucc>
{
    private ExchangeData_Common data = null!;

    protected override void OnConfig(UIInfo info) => info.SetPopup(sound: GameAudioConst.PrizePopup);

    protected override void OnOpen()
    {
        data = Ctrl<ExchangeSuccess_CommonUICtrl>().Param;
        ExchangeUtil.ShowCard(Panel.Icon, Panel.Brand, data.cardType);
        Panel.Value.SetText(data.GetValueText());
    }

    protected override void OnClose() => data.endCallback?.Invoke();
}

public sealed class ExchangeSuccess_CommonUICtrl()
    : GuidedScreenCtrl<ExchangeSuccess_CommonUI, ExchangeData_Common>(UICtrlMsg.ExchangeSuccess_CommonOpen, UICtrlMsg.ExchangeSuccess_CommonClose);
