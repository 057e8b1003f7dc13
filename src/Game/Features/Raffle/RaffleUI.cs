using static Quillmoor.C504_raffle;

namespace Quillmoor;

/// <summary>Shows the prizes and tickets of the current draw, and the winner of the last one.</summary>
public sealed class RaffleUI : BaseUI<com_raffle>
{
    private const int PollSeconds = 10;
    private const int Slots = 3;
    private RaffleModel model = null!;
    private CreditBar credits = null!;
    private TimerTask? poll;

    private static Conf? Conf => CommonUtil.Instance.GetConf();

    public void RefreshAll()
    {
        RefreshHistory();
        Panel.Pending.Visible = model.info != null;
        Panel.Tickets.SetText(model.info?.ticket);
        if (model.info is not { } info)
            return;
        var prizes = (Conf?.reward ?? []).SkipLast(1).ToArray();
        Panel.Prizes.ShowRows<RaffleRewardItem>(RaffleModel.AwardOrder.Where(place => place < prizes.Length).Select((place, slot) => new RafflePrize(slot, prizes[place])));
        Panel.Pending.Pool.Value = info.progress * 100;
        Panel.Pending.DrawPage.SelectedIndex = model.IsRevealScheduled ? 0 : 1;
        ShowCountdown();
        Panel.Shop.ShowRows<RaffleTicketItem>((Conf?.shop ?? []).Take(Slots).Select(static (pack, package) => new RafflePackage(package, pack)));
    }

    public void RefreshHistory()
    {
        var winner = model.LastWinner;
        Panel.DrawNumber.SetText(winner?.NO);
        Panel.Price.SetText(winner == null ? "?" : ExchangeUtil.GetPrizeText(winner.price));
        Panel.Winner.WinnerPage.SelectedIndex = winner == null ? 1 : 0;
        if (winner == null)
            return;
        Panel.Winner.Nick.SetText(winner.name);
        Panel.Winner.ResultPage.SelectedIndex = winner.NO == model.LostDraw ? 1 : 0;
        Panel.Winner.Result.SetText(LangueText.GetText("Not this time. {0} won.").Replace("{0}", winner.name));
        CommonUtil.Instance.GetPlayerHead(Panel.Winner.Avatar, winner.icon, winner.name);
        Panel.Winner.Flag.Url = CommonIconMgr.GetNationIconUrl(winner.country ?? "");
    }

    public void FlyCredits(int reward, int from) => credits.Fly(reward, from);

    protected override void OnConfig(UIInfo info)
    {
        info.SetPopup(animated: false);
        info.NeedUpdate = true;
    }

    protected override void OnBindModels() => model = Model<RaffleModel>();

    protected override void OnCreate()
    {
        credits = new CreditBar(Panel.Credits);
        Panel.Winners.OnClick(OpenWinners);
    }

    protected override void OnOpen()
    {
        credits.Refresh();
        RefreshAll();
    }

    protected override void OnRefresh() => ShowCountdown();

    private void ShowCountdown()
    {
        if (model.info is { reveal_time: not 0 and var time })
            Panel.Pending.Countdown.SetText(TimeMgr.FormatHms(Math.Max(0, time - TimeMgr.Instance.GetServerTimestamp())));
    }

    protected override void OnClose() => poll?.Remove();

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.RaffleReady, StartPolling);
        ModelDispatcher.AddListener(ModelMsg.CreditChanged, credits.Refresh);
    }

    private static void OpenWinners()
    {
        UICtrlDispatcher.Dispatch(UICtrlMsg.LotteryRankOpen);
        ChannelMgr.Instance.SendEvent(EventNames.raffle_watch_more_people_btn_click);
    }

    private void StartPolling() =>
        poll ??= TimerUtil.GetTimer().AddLoopTimer(PollSeconds, static _ => CtrlDispatcher.Dispatch(CtrlMsg.RaffleRequestState));
}
