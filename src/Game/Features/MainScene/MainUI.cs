using static Quillmoor.G001_main;

namespace Quillmoor;

/// <summary>The frame of the lobby; the board itself lies in the world below it.</summary>
public sealed class MainUI : BaseUI<com_main>
{
    private int recordDot;

    protected override void OnConfig(UIInfo info) => info.Layer = UILayer.Normal;

    protected override void OnCreate()
    {
        Panel.Opaque = false;
        Panel.Raffle.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.RaffleOpen));
        Panel.Tasks.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.TaskAchievenmentOpen));
        Panel.Events.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.ActivityOpen));
        Panel.Records.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.ExchangeRecord_CommonOpen));
        Panel.Pause.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.PauseOpen));
        recordDot = RedSpotMgr.Instance.AddRedSpot(
            UICtrlMsg.ExchangeRecordBadgeChanged, static () => ExchangeRedDotWatcher.HasRedDot, isNew => Panel.Records.Dot.Visible = isNew);
    }

    protected override void OnOpen() => CoreSDK.Current.LogNormal(EventNames.newbyear_loss, EventNames.lc_game_main);

    protected override void OnClose() => RedSpotMgr.Instance.RemoveRedSpot(recordDot);
}
