using static Quillmoor.MM9_mmTool;

namespace Quillmoor;

/// <summary>Buttons that change the player's record for tests. A release build never opens them.</summary>
public sealed class QmToolsUI : BaseUI<com_mmTools>
{
    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup();
        info.Layer = UILayer.System;
    }

    protected override void OnCreate()
    {
        Panel.Adverts.OnClick(SwitchAdverts);
        Panel.Coins.OnClick(static () => GM_Logic.AddCash());
        Panel.Diamonds.OnClick(static () => GM_Logic.AddDiamonds());
        Panel.OneAd.OnClick(static () => GM_Logic.AddVideo());
        Panel.TenAds.OnClick(static () => GM_Logic.AddTenVideos());
        Panel.TimeBack.OnClick(static () => GM_Logic.MoveTimeBack());
        Panel.OldCard.OnClick(static () => GM_Logic.EndOldCard());
        ShowAdverts();
    }

    private void SwitchAdverts()
    {
        GM_Logic.SwitchAdverts();
        ShowAdverts();
    }

    private void ShowAdverts() => Panel.Adverts.StatePage.SelectedIndex = PlayerDataMgr.Instance.adState ? 0 : 1;
}

public sealed class MmToolsUICtrl() : ScreenCtrl<QmToolsUI>(UICtrlMsg.MmToolsOpen, UICtrlMsg.MmToolsClose)
{
    protected override bool CanOpen => Channel.Current.GetBuildType() != AppBuildType.Release;
}
