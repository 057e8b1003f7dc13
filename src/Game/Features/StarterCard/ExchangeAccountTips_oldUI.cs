using static Quillmoor.NM_threeDay_excitation;

namespace Quillmoor;

/// <summary>Shows the stored account for the first card.</summary>
public sealed class ExchangeAccountTips_oldUI : BaseUI<com_congratulations>
{
    protected override void OnConfig(UIInfo info) => info.SetPopup(sound: GameAudioConst.PrizePopup);

    protected override void OnOpen() => Panel.Account.SetText(PlayerDataMgr.Instance.account_old);
}

public sealed class ExchangeAccountTips_oldUICtrl() : StarterCardCtrl<ExchangeAccountTips_oldUI>(UICtrlMsg.ExchangeAccountTips_oldOpen, UICtrlMsg.ExchangeAccountTips_oldClose);
