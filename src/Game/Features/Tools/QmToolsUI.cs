using static Quillmoor.MM9_mmTool;

namespace Quillmoor;

/// <summary>Changes the player's record for tests. Builds for players never open it.</summary>
public sealed class QmToolsUI : BaseUI<com_mmTools>
{
    private const int MoreCash = 500;
    private const int MoreDiamonds = 5000;
    private const int QuarterDay = 21600;
    private const int AlmostDay = 86390;

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup();
        info.Layer = UILayer.System;
    }

    protected override void OnCreate()
    {
        Panel.Close.OnClick(RequestClose);
        Panel.Adverts.OnClick(SwitchAdverts);
        Panel.Coins.OnClick(AddCash);
        Panel.Diamonds.OnClick(static () => Player.diamond += MoreDiamonds);
        Panel.OneAd.OnClick(static () => AddVideos(1));
        Panel.TenAds.OnClick(static () => AddVideos(10));
        Panel.TimeBack.OnClick(MoveTimeBack);
        Panel.OldCard.OnClick(static () => Player.beginTime_old = ExchangeUtil.GetNowSeconds() - AlmostDay);
        ShowAdverts();
    }

    private static void AddCash()
    {
        var source = CommonFuncVOModel.Instance.GetVOByStaticKey(nameof(CommonFuncVOStatic.verifyCommon))!;
        Player.AddSpecCoin(MoreCash, source, nameof(StaticVO.staticValue));
        ModelDispatcher.Dispatch(ModelMsg.SpecCoinChanged);
    }

    private static void AddVideos(int count)
    {
        Player.watchAdCount += count;
        Player.FlushAll();
    }

    private static void MoveTimeBack()
    {
        Player.beginTime_old -= QuarterDay;
        Player.diamondTreeTime = Math.Max(0, Player.diamondTreeTime - AlmostDay);
    }

    private void SwitchAdverts()
    {
        Player.adState = !Player.adState;
        ShowAdverts();
    }

    private void ShowAdverts() => Panel.Adverts.StatePage.SelectedIndex = Player.adState ? 0 : 1;
}

public sealed class MmToolsUICtrl() : ScreenCtrl<QmToolsUI>(UICtrlMsg.MmToolsOpen, UICtrlMsg.MmToolsClose)
{
    protected override bool CanOpen => Channel.Current.GetBuildType() != AppBuildType.Release;
}
