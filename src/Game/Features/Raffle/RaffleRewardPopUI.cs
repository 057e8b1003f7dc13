using static Quillmoor.C504_raffle;

namespace Quillmoor;

public enum RaffleRewardKind
{
    freeTacket = 0,
    reward = 1,
}

/// <summary>Shows a prize or the free tickets of the day, and claims them when it closes.</summary>
public sealed class RaffleRewardPopUI : BaseUI<com_raffleRewardPop>
{
    private const int TicketPage = 4;
    private RaffleRewardKind kind;

    protected override UIButton BackButton => Panel.Claim;

    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup(sound: GameAudioConst.PrizePopup);
        info.CloseAnim = false;
    }

    protected override void OnOpen()
    {
        kind = Ctrl<RaffleRewardPopUICtrl>().Param;
        Panel.KindPage.SelectedIndex = (int)kind;
        if (kind == RaffleRewardKind.reward && Model<RaffleModel>().info is { } info)
        {
            Panel.Content.Amount.SetText((RewardKind)info.reward_type == RewardKind.diamond ? info.credit : ExchangeUtil.GetPrizeText(info.USDs));
            Panel.Content.PrizePage.SelectedIndex = info.rank - 1;
        }
        else if (kind == RaffleRewardKind.freeTacket)
        {
            Panel.Content.Amount.SetText(CommonUtil.Instance.GetConf()?.daily_free);
            Panel.Content.PrizePage.SelectedIndex = TicketPage;
        }
    }

    protected override void OnClose()
    {
        if (kind == RaffleRewardKind.reward)
            CtrlDispatcher.Dispatch(CtrlMsg.RaffleClaimPrize);
        else if (kind == RaffleRewardKind.freeTacket)
            CtrlDispatcher.Dispatch(CtrlMsg.RaffleFreeTickets, false);
    }
}

public sealed class RaffleRewardPopUICtrl() : ScreenCtrl<RaffleRewardPopUI, RaffleRewardKind>(UICtrlMsg.RaffleRewardPopOpen, UICtrlMsg.RaffleRewardPopClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRaffle;
}
