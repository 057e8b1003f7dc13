namespace Quillmoor;

/// <summary>Requests the state of the raffle from the server, buys tickets and claims prizes.</summary>
public sealed class RaffleCtrl : BaseCtrl
{
    private const string State = "common_raffle_extra_info";
    private const string History = "common_raffle_history";

    /// <summary>Names of the requests that the server has not answered yet.</summary>
    private readonly List<string> pending = [];

    private TaskStep? currentStep;

    private static RaffleModel Raffle => Model<RaffleModel>();

    private static List<RaffleTicket> Shop => CommonUtil.Instance.GetConf()?.shop ?? [];

    /// <summary>True until the server has answered a claim. Until then its data still offers the claimed prize.</summary>
    public static bool IsClaiming => Payments.Instance.Open.Any(static open =>
        open.request is nameof(C2S_get_common_raffle_reward) or nameof(C2S_common_raffle_pool_free_ticket));

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRaffle;

    protected override void AddListeners()
    {
        CtrlDispatcher.AddListener(CtrlMsg.RaffleOpened, StartOpening);
        CtrlDispatcher.AddListener(CtrlMsg.RaffleRulesDone, ContinueOpening);
        CtrlDispatcher.AddListener(CtrlMsg.RaffleBuyTickets, BuyTickets);
        CtrlDispatcher.AddListener(CtrlMsg.RaffleFreeTickets, TakeFreeTickets);
        CtrlDispatcher.AddListener(CtrlMsg.RaffleClaimPrize, ClaimPrize);
        CtrlDispatcher.AddListener(CtrlMsg.RaffleRequestAll, RequestAll);
        CtrlDispatcher.AddListener(CtrlMsg.RaffleRequestState, RequestState);
        CtrlDispatcher.AddListener(CtrlMsg.RaffleRequestHistory, RequestHistory);
        CtrlDispatcher.AddListener(CtrlMsg.ReLoginDone, RequestNewState);
        AppDispatcher.AddListener(AppMsg.NetClosed, pending.Clear);
    }

    protected override void AddServerListeners()
    {
        WSNetDispatcher.Instance.AddListener<S2C_common_raffle_extra_info>(OnState);
        WSNetDispatcher.Instance.AddListener<S2C_common_raffle_history>(OnHistory);
    }

    /// <summary>Shows the rules, then loads the raffle.</summary>
    private void StartOpening() => new TaskSequence()
        .Add(step =>
        {
            currentStep = step;
            CtrlDispatcher.Dispatch(CtrlMsg.PopupRaffleRules);
        })
        .Add(step =>
        {
            currentStep = step;
            RequestAll();
            CtrlDispatcher.Dispatch(CtrlMsg.RaffleReady);
        })
        .Run();

    private void ContinueOpening()
    {
        var step = currentStep;
        currentStep = null;
        step?.Finish();
    }

    private void RequestAll()
    {
        if (!pending.Contains(State))
            RequestState();
        if (!pending.Contains(History))
            RequestHistory();
    }

    private void RequestState() => Send(new C2S_common_raffle_extra_info());

    /// <summary>Requests the state that an order has changed, because the connection was lost before the answer arrived.</summary>
    private void RequestNewState()
    {
        if (Raffle.IsOutdated)
            RequestState();
    }

    private void RequestHistory() => Send(new C2S_common_raffle_history { data = new() });

    private void BuyTickets(int package)
    {
        if (package >= Shop.Count)
            return;
        var pack = Shop[package];
        ChannelMgr.Instance.SendEventParam(EventNames.raffle_buy_ticket_btn_click, pack.tickets.ToString(CultureInfo.InvariantCulture));
        if (PlayerDataMgr.Instance.Credit < Raffle.GetPrice(package, pack))
            CommonUtil.Instance.ShowTips(LangueText.GetText("NOT ENOUGH COINS"));
        else
            Order(new C2S_common_raffle_pool_buy_ticket { data = new() { price_type = package } }, pack.tickets);
    }

    private void TakeFreeTickets(bool forVideo)
    {
        var count = forVideo ? RaffleModel.AdTicketCount : CommonUtil.Instance.GetConf()?.daily_free ?? 0;
        Order(new C2S_common_raffle_pool_free_ticket { data = new() { ad = forVideo } }, count);
    }

    private void ClaimPrize()
    {
        RaffleModel.OpenDraw = 0;
        Order(new C2S_get_common_raffle_reward());
    }

    private void Order(IBookedOnce request, int tickets = 0) => Payments.Instance.Order(request, refusal =>
    {
        if (refusal != null)
            return;
        if (tickets > 0)
            UICtrlDispatcher.Dispatch(UICtrlMsg.TicketBannerOpen, tickets);
        Raffle.IsOutdated = true;
        RequestState();
    });

    private void Send(BaseC2SJsonProto request)
    {
        if (WSNetMgr.Instance.Send(request))
            pending.Add(TopicOf(request.type));
    }

    /// <summary>Returns the part of the name that a request shares with its answer.</summary>
    private static string TopicOf(string? type) => type?["C2S_".Length..] ?? "";

    /// <summary>Marks the request as answered. Shows an error to the player. Returns true if the answer contains no error.</summary>
    private bool Accept(BaseS2CJsonProto answer)
    {
        pending.Remove(TopicOf(answer.type));
        if (string.IsNullOrEmpty(answer.err))
            return true;
        CommonUtil.Instance.ShowTips(answer.err);
        return false;
    }

    private void OnState(S2C_common_raffle_extra_info answer)
    {
        // Ignores a state that was requested before the last order ended. A newer one has been requested.
        if (!Accept(answer) || (Raffle.IsOutdated && pending.Contains(State)))
            return;
        // Tickets count for one draw, so their number falls only when the next one begins.
        var isDrawOver = (Raffle.IsRevealScheduled && answer.data is { reveal_time: 0 }) || Raffle.info?.ticket > answer.data?.ticket;
        (Raffle.info, Raffle.IsOutdated) = (answer.data, false);
        // Requests the winners after each draw, and again if their first answer was lost with the connection.
        if (isDrawOver || (Raffle.history == null && !pending.Contains(History)))
            CtrlDispatcher.Dispatch(CtrlMsg.RaffleRequestHistory);
        FollowDraw();
        CtrlDispatcher.Dispatch(CtrlMsg.RaffleStateStored);
    }

    /// <summary>Finds out whether the player's tickets have lost. A prize has its own popup.</summary>
    private void FollowDraw()
    {
        if (Raffle.info is not { } info || Raffle.LastWinner is not { } last || pending.Contains(History))
            return;
        var draw = RaffleModel.OpenDraw;
        if (draw != 0 && draw <= last.NO && info.last_reward == 0 && !IsClaiming)
            Raffle.LostDraw = draw;
        var next = info.ticket > 0 ? last.NO + 1 : 0;
        if (draw != next)
            RaffleModel.OpenDraw = next;
    }

    private void OnHistory(S2C_common_raffle_history answer)
    {
        if (!Accept(answer))
            return;
        answer.data?.history.Whole();
        Raffle.history = answer.data;
        CtrlDispatcher.Dispatch(CtrlMsg.RaffleHistoryStored);
        // The old state does not contain the result of the draw.
        if (RaffleModel.OpenDraw is not 0 and var draw && draw <= Raffle.LastWinner?.NO && !pending.Contains(State))
            RequestState();
    }
}
