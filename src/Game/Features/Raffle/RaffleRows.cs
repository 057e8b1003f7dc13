using static Quillmoor.C504_raffle;

namespace Quillmoor;

internal sealed record RafflePrize(int Slot, RaffleReward Reward);

internal sealed record RafflePackage(int Index, RaffleTicket Pack);

/// <summary>A prize with the player's chance to win it.</summary>
internal sealed class RaffleRewardItem : BaseItem<com_lotteyAwardsChance, RafflePrize>
{
    public override void Refresh()
    {
        var (model, type) = (Model<RaffleModel>(), (RewardKind)Data.Reward.type);
        View!.KindPage.SelectedIndex = type == RewardKind.diamond ? 0 : 1;
        View.PlacePage.SelectedIndex = RaffleModel.AwardOrder[Data.Slot];
        View.Value.SetText(type == RewardKind.cash ? ExchangeUtil.GetPrizeText(Data.Reward.value) : Data.Reward.value);
        View.Odds.SetText(model.info is { ticket: not 0 } ? (model.GetChance(Data.Slot) * 100).ToString("F2", CultureInfo.InvariantCulture) + "%" : "0%");
    }
}

/// <summary>A package of tickets. It can be bought until the draw is scheduled.</summary>
internal sealed class RaffleTicketItem : BaseItem<com_ticketAndDiamond, RafflePackage>
{
    private static RaffleModel Raffle => Model<RaffleModel>();

    protected override void OnCreate() => UIUtil.OnFirstClick(View!.Buy, Buy);

    public override void Refresh()
    {
        var isForVideo = Raffle.IsAdTicketReady(Data.Index);
        View!.Count.SetText("×" + (isForVideo ? RaffleModel.AdTicketCount : Data.Pack.tickets));
        View.Buy.Price.SetText(isForVideo ? "" : Raffle.GetPrice(Data.Index, Data.Pack));
        View.Buy.Enabled = !Raffle.IsRevealScheduled;
        View.Buy.AdvertPage.SelectedIndex = isForVideo ? 1 : 0;
    }

    /// <summary>Buys the package. Does nothing until the server has sent the new offers and prices after an earlier order.</summary>
    private void Buy()
    {
        if (Raffle.IsOutdated)
            return;
        if (!Raffle.IsAdTicketReady(Data.Index))
            CtrlDispatcher.Dispatch(CtrlMsg.RaffleBuyTickets, Data.Index);
        else if (AwaitedRequest.IsPossible())
            RewardUtil.WatchVideoSucceed(static () => CtrlDispatcher.Dispatch(CtrlMsg.RaffleFreeTickets, true));
    }
}

/// <summary>The winner of a draw.</summary>
internal sealed class LotteryRankItem : BaseItem<com_lotteryRankItem, HistoryInfo>
{
    public override void Refresh()
    {
        View!.Date.SetText(TimeMgr.FormatTimestampDate(Data.revealed_time));
        View.Nick.SetText(Data.name);
        View.Prize.SetText(ExchangeUtil.GetPrizeText(Data.price));
        View.Ticket.SetText(Data.ticket);
        CommonUtil.Instance.GetPlayerHead(View.Avatar, Data.icon, Data.name);
        View.Flag.Url = CommonIconMgr.GetNationIconUrl(Data.country ?? "");
    }
}
