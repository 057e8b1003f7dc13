using static Quillmoor.C502_wakeUp;

namespace Quillmoor;

/// <summary>Lists the player's friends, with the number of inactive ones and the earned rewards.</summary>
public sealed class WakeUpUI : BaseUI<com_wakeUp>
{
    private static InviteService Friends => InviteService.Instance;

    public CreditBar Credits { get; private set; } = null!;

    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnCreate()
    {
        Credits = new CreditBar(Panel.Credits);
        Panel.WakeUp.OnClick(Ctrl<WakeUpUICtrl>().WakeUp);
        Panel.Help.OnClick(static () => UICtrlDispatcher.Dispatch(UICtrlMsg.WakeUpRuleOpen));
        Panel.Invite.OnClick(() =>
        {
            RequestClose();
            UICtrlDispatcher.Dispatch(UICtrlMsg.InviteOpen);
        });
    }

    protected override void OnOpen()
    {
        Credits.Refresh();
        RefreshCounters();
        RefreshList();
    }

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.InfoUpdated, RefreshCounters);
        CtrlDispatcher.AddListener(CtrlMsg.CommissionListChanged, RefreshList);
        ModelDispatcher.AddListener(ModelMsg.CreditChanged, Credits.Refresh);
    }

    private void RefreshCounters()
    {
        Panel.Invited.SetText(Friends.GetInviteCount());
        Panel.Sleeping.SetText(Friends.GetInactiveCount());
        Panel.Total.SetText(Friends.GetWakeupTotal());
        Panel.Pending.SetText(Friends.GetPendingReward());
        Panel.WakeUp.Enabled = Friends.GetInactiveCount() > 0 || Friends.GetPendingReward() > 0;
    }

    private void RefreshList()
    {
        var friends = Model<InfoModel>().info.rank_commision ?? [];
        Panel.RowsPage.SelectedPage = friends.Count > 0 ? "some" : "none";
        Panel.Rows.ShowRows<WakeUpCommissionItem>(friends);
    }

    private sealed class WakeUpCommissionItem : BaseItem<com_wakeUpItem, WakeUpCommission>
    {
        public override void Refresh()
        {
            View!.Nick.SetText(Data.nick);
            View.Commission.SetText(Data.commission);
            View.Pending.SetText(Data.pending_commission?.Values.Sum() ?? 0);
            CommonUtil.Instance.GetPlayerHead(View.Avatar, Data.icon, Data.nick);
        }
    }
}
