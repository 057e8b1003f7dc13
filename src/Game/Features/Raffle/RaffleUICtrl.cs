namespace Quillmoor;

/// <summary>Opens the raffle, and a popup if a prize or free tickets can be claimed.</summary>
public sealed class RaffleUICtrl() : StartPopupCtrl<RaffleUI>(UICtrlMsg.RaffleOpen, UICtrlMsg.RaffleClose, CtrlMsg.PopupRaffle)
{
    /// <summary>The balances when the player claimed the prize. If the connection is lost, the next login may already contain the prize.</summary>
    private (int Credit, double Cash) before;

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRaffle;

    public override void OpenUI()
    {
        if (CommonUtil.Instance.CanOpenGifts())
            base.OpenUI();
        else
            CtrlDispatcher.Dispatch(CtrlMsg.ContinuePopups);
    }

    protected override void AddListeners()
    {
        base.AddListeners();
        AppDispatcher.AddListener(AppMsg.UIOpened, OnOpened);
        CtrlDispatcher.AddListener(CtrlMsg.RaffleStateStored, OnState);
        CtrlDispatcher.AddListener(CtrlMsg.RaffleHistoryStored, OnHistory);
        CtrlDispatcher.AddListener(CtrlMsg.RaffleClaimPrize, () => before = (PlayerDataMgr.Instance.Credit, PlayerDataMgr.Instance.Cash));
    }

    protected override void AddServerListeners() => WSNetDispatcher.Instance.AddListener<S2C_get_common_raffle_reward>(OnPrize);

    private static void OnOpened(BaseUI screen)
    {
        if (screen is RaffleUI)
            CtrlDispatcher.Dispatch(CtrlMsg.RaffleOpened);
    }

    /// <summary>
    /// Opens a popup if a prize or free tickets can be claimed. Waits while the rules or the list of winners is open. The next state then opens the
    /// popup.
    /// </summary>
    private void ShowPendingPopups()
    {
        var info = Model<RaffleModel>().info;
        if (RaffleCtrl.IsClaiming || UIMgr.Instance.GetTopPopup() != View)
            return;
        if (info is { rank: not 0, last_reward: 1 })
            UICtrlDispatcher.Dispatch(UICtrlMsg.RaffleRewardPopOpen, RaffleRewardKind.reward);
        else if (info is { is_free: 1 })
            UICtrlDispatcher.Dispatch(UICtrlMsg.RaffleRewardPopOpen, RaffleRewardKind.freeTacket);
    }

    private void OnState()
    {
        if (View == null)
            return;
        ShowPendingPopups();
        View.RefreshAll();
    }

    private void OnHistory() => View?.RefreshHistory();

    /// <summary>Plays the animation of a prize. The server updates the balance.</summary>
    private void OnPrize(S2C_get_common_raffle_reward answer)
    {
        if (!string.IsNullOrEmpty(answer.err) || Model<RaffleModel>().info is not { } info)
            return;
        if (info.credit > 0)
            View?.FlyCredits(info.credit, from: before.Credit);
        else if (info.USDs > 0)
            RewardUtil.ShowPaidCash(info.USDs, from: before.Cash, View?.Panel.Credits);
    }
}
