namespace Quillmoor;

/// <summary>Shows the startup popups one after the other. Skips those that are not due.</summary>
public sealed class CommonInitCtrl : BaseCtrl
{
    /// <summary>The step whose popup is open.</summary>
    private TaskStep? waiting;

    private static S2C_info_data Info => Model<InfoModel>().info;

    private static bool IsGiftsOn => CommonUtil.Instance.IsGiftsOn();

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.StartPopups, StartPopupFlow);
        CtrlDispatcher.AddListener(CtrlMsg.ContinuePopups, ContinuePopupFlow);
        CtrlDispatcher.AddListener(CtrlMsg.InvitedCountChanged, OnInviteCount);
        CtrlDispatcher.AddLateListener(CtrlMsg.MainSceneStart, OnMainScene);
    }

    private static void OnInviteCount(int count) => TaskProgressMgr.Instance.RaiseProgress(TaskKeys.Friends, count);

    private static void OnMainScene()
    {
        TaskProgressMgr.Instance.RaiseProgress(TaskKeys.Friends, Info.invite?.count ?? 0);
        CtrlDispatcher.Dispatch(CtrlMsg.StartPopups);
    }

    private void StartPopupFlow()
    {
        var (player, switches) = (PlayerDataMgr.Instance, PopupSwitches.Instance);
        player.gameStartCount++;
        new TaskSequence(static () => LogUtil.Log("游戏启动弹窗流程结束"))
            .Add(step => Ask(step, CtrlMsg.PopupCheckIn, switches.CheckIn && IsCheckInDue()))
            .Add(step => Ask(step, CtrlMsg.PopupOffline, switches.Offline && CommonUtil.Instance.IsLongOffline()))
            .Add(step => Ask(step, CtrlMsg.PopupReferral, switches.Referral && !InviteService.Instance.IsInvited() && !IsGiftsOn))
            .Add(step => Ask(step, CtrlMsg.PopupRaffle, switches.Raffle && player.loginGameTodayTimes == 2 && IsGiftsOn))
            .Run();
    }

    private static bool IsCheckInDue() =>
        Info.basic?.daily_check_in is { next_time: 0 } days && days.day != CheckInVOModel.Instance.GetCount();

    /// <summary>Opens a popup. Skips it if it is not due, or switched off and therefore without a listener.</summary>
    private void Ask(TaskStep step, Msg popup, bool isDue)
    {
        if (!isDue || !CtrlDispatcher.HasListener(popup))
        {
            step.Finish();
            return;
        }
        waiting = step;
        CtrlDispatcher.Dispatch(popup);
    }

    private void ContinuePopupFlow()
    {
        var step = waiting;
        waiting = null;
        step?.Finish();
    }
}
