using static Quillmoor.G001_main;

namespace Quillmoor;

/// <summary>The main screen: buttons above the board. The board itself is part of the world.</summary>
public sealed class MainUI : BaseUI<com_main>
{
    private int[] dots = [];

    protected override void OnConfig(UIInfo info) => info.Layer = UILayer.Normal;

    protected override void OnCreate()
    {
        Panel.Opaque = false;
        Panel.Raffle.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.RaffleOpen));
        Panel.Tasks.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.TaskAchievenmentOpen));
        Panel.Events.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.ActivityOpen));
        Panel.Records.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.ExchangeRecord_CommonOpen));
        Panel.Pause.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.PauseOpen));
        ButtonRow.Lobby.AddFrom(Panel);
        var spots = RedSpotMgr.Instance;
        dots =
        [
            spots.AddRedSpot(UICtrlMsg.ExchangeRecordBadgeChanged, static () => ExchangeRedDotWatcher.HasRedDot, isNew => Panel.Records.Dot.Visible = isNew),
            spots.AddRedSpot(UICtrlMsg.TaskBadgeChanged, TaskProgressMgr.HasFinishedTask, isDone => Panel.Tasks.Dot.Visible = isDone),
        ];
    }

    protected override void OnOpen()
    {
        ShowButtons();
        CoreSDK.Current.LogNormal(EventNames.newbyear_loss, EventNames.lc_game_main);
    }

    protected override void AddListeners() => CtrlDispatcher.AddListener(CtrlMsg.GiftsSwitchChanged, ShowButtons);

    protected override void OnClose() => Array.ForEach(dots, RedSpotMgr.Instance.RemoveRedSpot);

    /// <summary>Hides the buttons of features that are switched off.</summary>
    private void ShowButtons()
    {
        var isGiftsOn = CommonUtil.Instance.IsGiftsOn();
        Panel.Records.Visible = isGiftsOn;
        Panel.Raffle.Visible = isGiftsOn && FeatureSwitch.isOpenRaffle;
        Panel.Tasks.Visible = FeatureSwitch.isOpenTaskAchievement;
        Panel.Events.Visible = Model<ActivityModel>().Activities.Count > 0;
        ButtonRow.Lobby.Spread();
    }
}
