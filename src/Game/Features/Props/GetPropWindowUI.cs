/*
 * Gives the player one more of a tool that has run out, paid with diamonds or a watched video. The
 * controller's Param is the index of the tool. Both ways of paying end in Grant, which closes the
 * window, stores the raised count and selects the tool at once, so that the player can go on using
 * it.
 */
using static Quillmoor.G002_getPropWindow;

namespace Quillmoor;

/// <summary>Sells a missing tool for diamonds or a video.</summary>
public sealed class GetPropWindowUI : BaseUI<com_getPropWindow>
{
    /// <summary>
    /// Indexed by the tool, so the order must match the tool indexes and prop must lie between 0
    /// and 3.
    /// </summary>
    private static readonly string[] Events =
    [
        EventNames.item_hammer_ad_click, EventNames.item_brush_ad_click,
        EventNames.item_tranposition_ad_click, EventNames.item_meteor_ad_click,
    ];
    private int prop;

    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnCreate()
    {
        Panel.Diamonds.IconShown = Panel.Watch.IconShown = true;
        Panel.Diamonds.Icon = "ui://A000_common/img_diamond";
        Panel.Diamonds.Title = QMAppCommonVOStatic.PropConsumeCredit.ToString(CultureInfo.InvariantCulture);
        Panel.Diamonds.OnClick(BuyWithDiamonds);
        Panel.Watch.ContStylePage.SelectedPage = "orange";
        Panel.Watch.Icon = "art/icon_video";
        Panel.Watch.Title = LangueText.GetText("USE");
        Panel.Watch.OnClick(() => RewardUtil.WatchVideoSucceed(Grant));
    }

    protected override void OnOpenBefore() => Panel.PropPage.SelectedIndex = prop = Ctrl<GetPropWindowUICtrl>().Param;

    private void BuyWithDiamonds()
    {
        var player = PlayerDataMgr.Instance;
        // A balance equal to the price is enough. With too few diamonds the window stays open, and
        // the video remains available.
        if (player.diamond < QMAppCommonVOStatic.PropConsumeCredit)
        {
            CommonUtil.Instance.ShowTips(LangueText.GetText("not_enough"));
            return;
        }
        player.diamond -= QMAppCommonVOStatic.PropConsumeCredit;
        Grant();
    }

    /// <summary>Adds the tool and selects it.</summary>
    private void Grant()
    {
        // The video reports its success later, when the window may already be closed. Nothing is
        // granted then.
        if (IsClosed)
            return;
        ChannelMgr.Instance.SendEvent(Events[prop]);
        RequestClose();
        var data = QMLocalDataCtrl.Instance;
        // Counted and saved before PropSelected is dispatched, so that its listeners find the new
        // tool in the stored count.
        data.PropCount[prop]++;
        data.SavePropCount();
        UICtrlDispatcher.Dispatch(UICtrlMsg.RefreshScore, false);
        GameDispatcher.Dispatch(GameMsg.PropSelected, prop);
        PlayerDataMgr.Instance.Commit();
    }
}

public sealed class GetPropWindowUICtrl() : ScreenCtrl<GetPropWindowUI, int>(UICtrlMsg.GetPropWindowOpen, UICtrlMsg.GetPropWindowClose);
