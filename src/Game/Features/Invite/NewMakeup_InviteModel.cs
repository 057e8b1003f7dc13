namespace Quillmoor;

/// <summary>The rewards for invited friends.</summary>
public sealed class NewMakeup_InviteModel : BaseModel
{
    /// <summary>Ids of the rewards claimed since the start. The data of the server may not contain them yet.</summary>
    private readonly HashSet<int> requested = [];

    public string LastSubmittedCode { get; set; } = "";

    /// <summary>True if the invitation screen has a reward to claim now.</summary>
    public bool HasReward => !FeatureSwitch.isOpenInvite && CommonUtil.Instance.IsGiftsOn() && InviteVOModel.Instance.GetVOList().Any(IsClaimable);

    public static float GetProgress(InviteVO row) => (float)InviteService.Instance.GetInviteCount() / row.InviteNum;

    public bool IsClaimed(InviteVO row) => requested.Contains(row.id) || ExchangeUtil.GetInviteRedeemIds().Contains(row.id);

    public bool IsClaimable(InviteVO row) => !IsClaimed(row) && InviteService.Instance.GetInviteCount() >= row.InviteNum;

    /// <summary>Returns the rewards in display order: claimable ones first, claimed ones last.</summary>
    public IEnumerable<InviteVO> GetRows() =>
        InviteVOModel.Instance.GetVOList().OrderBy(row => IsClaimable(row) ? 0 : IsClaimed(row) ? 2 : 1).ThenBy(static row => row.id);

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.InfoUpdated, AnnounceBadge);
        CtrlDispatcher.AddListener(CtrlMsg.GiftsSwitchChanged, AnnounceBadge);
        UICtrlDispatcher.AddListener(UICtrlMsg.InviteRewardRequested, AnnounceBadge);
    }

    private static void AnnounceBadge() => UICtrlDispatcher.Dispatch(UICtrlMsg.InviteBadgeChanged);

    public void Claim(InviteVO row)
    {
        if (!IsClaimable(row))
            return;
        Exchange_CommonCtrl.Instance.Exchange(new ExchangeData_Common
        {
            name = $"{nameof(ExchangeType_Common.Invite)}_{row.id}",
            exchangeType = ExchangeType_Common.Invite,
            cardType = (CardType_Common)ExchangeUtil.GetCountryCardType(1),
            item_id = row.id,
            amount = ExchangeUtil.RoundPrice(row.PayPalCardPrice),
            isReal = true,
            isCheckEmail = true,
            valueFunc = () => ExchangeUtil.GetLocalMoneyText(row.PayPalCardPrice, roundOff: true),
            exchangeClickCallback = () => SetRequested(isRequested: true),
            exchangeCallback = (isDone, _) => SetRequested(isDone),
        });

        void SetRequested(bool isRequested)
        {
            if (isRequested ? requested.Add(row.id) : requested.Remove(row.id))
                UICtrlDispatcher.Dispatch(UICtrlMsg.InviteRewardRequested);
        }
    }
}
