using System.Text.Json.Nodes;

namespace Quillmoor;

/// <summary>
/// What the player has won or ordered, from that moment until the balance has it. The list is kept on this device, so that neither the end of
/// the game nor that of the connection or the server loses a payment or makes it twice.
/// </summary>
public sealed class Payments : Singleton<Payments>, IListeners<string, JsonObject?>
{
    private const double WaitingTime = 5;
    private const string Offline = "Failed";

    /// <summary>Fewer than the names that the server remembers.</summary>
    private const int MostSettled = 100;

    private readonly List<Payment> settled = [];
    private List<Payment> open = [];

    public IReadOnlyList<Payment> Open => open;

    /// <summary>What the server may not have stored yet.</summary>
    internal IReadOnlyList<Payment> Unstored => [.. settled, .. open];

    public KeyedListenerTable<string> Listeners { get; } = new();

    /// <summary>Won cash of which the server has been told and has not yet answered.</summary>
    public double CashOnItsWay => open.Where(static won => won is { IsAsked: true, MayBeBooked: false, Coins: > 0 }).Sum(static won => won.Coins);

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    /// <summary>Says, in a feature's <c>AddListeners</c>, what its orders bring. It runs once the server has booked one, be it after a new start.</summary>
    public void OnPaid<T>(OrderKind<T> kind, Action<T> effect) where T : notnull => this.AddListener(kind.Name, order => effect(JsonUtil.FromJson<T>(order!.ToJsonString())!));

    public void OnPaid(OrderKind kind, Action effect) => this.AddListener(kind.Name, effect);

    /// <summary>
    /// Asks the server for something that costs, or that can be claimed once, while the player waits. The answer counts even if the connection,
    /// or the player, has to come back for it.
    /// </summary>
    /// <param name="ended">Only tells the player: it hears null, or why nothing has changed, and nothing at all after a new start.</param>
    /// <param name="brings">What the player gets beside the balances.</param>
    /// <param name="name">Equal names are one order. Without one there is one of each request at a time.</param>
    /// <param name="tellsRefusal">False where <paramref name="ended"/> shows the refusal.</param>
    public void Order(IBookedOnce request, Action<string?>? ended = null, OrderEffect? brings = null, string? name = null, bool tellsRefusal = true)
    {
        var order = Payment.Of(request, name);
        (order.kind, order.order) = (brings?.Kind, brings?.Order);
        var waiting = new Waiting(ended, tellsRefusal);
        if (order.kind != null && !this.HasListener(order.kind))
            throw new InvalidOperationException($"Nobody has said by OnPaid what an order of the kind {order.kind} brings.");

        var known = open.Find(same => !same.isSettled && (name == null ? same.request == order.request : same.name == name));
        if (WeakNetworkCtrl.RequireOnline() && (known == null || name == null))
        {
            Refuse(waiting, Offline);
            return;
        }
        if (known == null)
            Note(order);
        else if (name != null && !known.IsAsked)
            (known.body, known.kind, known.order) = (order.body, order.kind, order.order);
        order = known ?? order;
        order.Waiting = waiting;
        order.IsDue = true;
        AppFacade.ShowWaitingTimeout(WaitingTime, null);
        Send(order);
    }

    /// <summary>Pays what the player has won by a request. Nobody waits for it, and without a connection it is kept for the next one.</summary>
    public void Pay(IBookedOnce won) => Pay(Note(Payment.Of(won)));

    /// <summary>Brings a win to its balance: at once, or after the next login.</summary>
    public void Pay(Payment won)
    {
        if (won.IsDue || !open.Contains(won))
            return;
        won.IsDue = true;
        if (won.request != null)
        {
            Send(won);
            return;
        }
        open.Remove(won);
        Player.diamond += won.diamonds;
    }

    /// <summary>Keeps a win together with all that has changed in the player's record, such as its claim. It may still have to fly to its balance.</summary>
    public Payment Note(Payment won)
    {
        Add(won);
        Player.Commit();
        return won;
    }

    /// <summary>The same without a write of its own, for a win that the next stored board belongs to.</summary>
    public Payment Add(Payment won)
    {
        open.Add(won);
        return won;
    }

    public void Forget(Payment payment) => open.Remove(payment);

    /// <summary>Takes over what the last run has left.</summary>
    internal void Restore(List<Payment> left)
    {
        open = left;
        foreach (var payment in left)
        {
            (payment.kind, payment.MayBeBooked) = (payment.kind ?? FormerKindOf(payment), true);
            // Earlier versions noted no time.
            payment.body?.TryAdd(nameof(BookedData.time), Player.lastOnline_timestamp);
        }
    }

    /// <summary>The server has stored what it was asked so far.</summary>
    internal void NoteStored() => settled.Clear();

    /// <summary>After a login: what could not be sent, or was not answered, goes out.</summary>
    internal void SendDue()
    {
        foreach (var payment in open.Where(static payment => payment.IsDue).ToArray())
            Send(payment);
    }

    internal void PayAll()
    {
        foreach (var payment in open.ToArray())
            Pay(payment);
    }

    /// <summary>Earlier versions stored orders without a kind and knew them by their names.</summary>
    private static string? FormerKindOf(Payment payment) => payment switch
    {
        { name: nameof(Preferences.cardData_old) } => OrderKind.StarterCard.Name,
        { order: null } => null,
        _ => payment.name.StartsWith(nameof(Preferences.card_VellDic), StringComparison.Ordinal) ? OrderKind.CashCard.Name : OrderKind.Exchange.Name,
    };

    private void Send(Payment payment)
    {
        if (!payment.IsAsked)
            _ = Ask(payment);
    }

    private async Task Ask(Payment payment)
    {
        payment.IsAsked = true;
        try
        {
            Settle(payment, await WSNetMgr.Instance.SendRpcTask(payment.CreateRequest()));
        }
        catch (OperationCanceledException)
        {
            payment.MayBeBooked = true;
            HideWaitingFor(payment);
        }
        finally
        {
            payment.IsAsked = false;
            // The balance shown until it is asked again is the server's, without what it has not booked.
            if (open.Contains(payment))
                ModelDispatcher.Instance.Dispatch(ModelMsg.SpecCoinChanged);
        }
    }

    private void Settle(Payment payment, BaseS2CJsonProto answer)
    {
        var isPaid = string.IsNullOrEmpty(answer.err);
        var isFault = answer.code == RefusalCode.ServerFault && (payment.Waiting == null || payment.MayBeBooked);
        var kind = payment.isSettled ? null : payment.kind;
        if (isFault || (isPaid && kind != null && !this.HasListener(kind)))
        {
            // Asked again after the next login: the server may be well by then, or the feature switched on again.
            LogUtil.LogErrorFormat("[Payments]{0} {1} stays open: {2}", payment.request, payment.kind, answer.err);
            HideWaitingFor(payment);
            return;
        }
        open.Remove(payment);
        if (isPaid)
        {
            payment.isSettled = true;
            settled.Add(payment);
            if (settled.Count > MostSettled)
                settled.RemoveAt(0);
            if (kind != null)
                GameRun.Current.Guard(() => Listeners.Dispatch(kind, payment.order), nameof(Payments));
            End(payment.Waiting, null);
        }
        else
        {
            var refusal = $"[Payments]{payment.request} refused: {answer.err}";
            // The player is told, and may simply have typed a wrong code. That is no fault for the log.
            if (payment.Waiting != null && answer.code != RefusalCode.ServerFault)
                LogUtil.LogNotice(refusal);
            else
                LogUtil.LogError(refusal);
            if (!payment.isSettled)
                Refuse(payment.Waiting, answer.err!);
        }
        Player.Commit();
    }

    private static void HideWaitingFor(Payment payment)
    {
        if (payment.Waiting != null)
            AppFacade.HideWaiting();
    }

    private static void Refuse(Waiting? waiting, string refusal)
    {
        if (waiting is not { TellsRefusal: false })
            CommonUtil.Instance.ShowTips(LangueText.GetText(refusal));
        ModelDispatcher.Instance.Dispatch(ModelMsg.SpecCoinChanged);
        End(waiting, refusal);
    }

    private static void End(Waiting? waiting, string? refusal)
    {
        if (waiting == null)
            return;
        AppFacade.HideWaiting();
        GameRun.Current.Guard(() => waiting.Ended?.Invoke(refusal), nameof(Payments));
    }
}
