using static Quillmoor.C504_raffle;

namespace Quillmoor;

/// <summary>The winners of past draws.</summary>
public sealed class LotteryRankUI : BaseUI<com_lotteryRank>
{
    protected override void OnConfig(UIInfo info) => info.SetPopup(animated: false);

    protected override void OnOpen()
    {
        var winners = Model<RaffleModel>().history?.history ?? [];
        Panel.RowsPage.SelectedIndex = winners.Count > 0 ? 0 : 1;
        Panel.Winners.ShowRows<LotteryRankItem>(winners);
    }
}

public sealed class LotteryRankUICtrl() : ScreenCtrl<LotteryRankUI>(UICtrlMsg.LotteryRankOpen, UICtrlMsg.LotteryRankClose)
{
    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRaffle;
}
