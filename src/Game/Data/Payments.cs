using System.Text.Json.Nodes;

namespace Quillmoor;

/// <summary>
/// All rewards and orders of the player that the server has not saved yet. The list is stored on this device, so that a crash or a lost connection
/// neither loses a payment nor repeats it.
/// </summary>
public sealed class Payments : Singleton<Payments>, IListeners<string, JsonObject?>
{
    private const double WaitingTime = 5;
    private const string NothingTaken = "No connection. Nothing was taken.";

    /// <summary>Maximum number of processed payments to keep.</summary>
    private const int MaxBooked = 100;

    /// <summary>
    /// Maximum number of requests without an answer. With <see cref="MaxBooked"/> lower than the number of names that the server remembers. If an
    /// answer is lost, the server would process a forgotten request again.
    /// </summary>
    private const int MaxAsked = 50;

    private List<Payment> payments = [];

    /// <summary>The server's cash balance without the payments whose answers are lost.</summary>
    private double certainCash;

    public Payments() => AppDispatcher.Instance.AddListener(AppMsg.UIClosed, PayShownBy);

    /// <summary>The outcomes of a request.</summary>
    private enum Verdict
    {
        /// <summary>The request is sent again after the next login.</summary>
        Open,
        Booked,
        Refused,
    }

    /// <summary>Payments that the server has not processed yet.</summary>
    public IReadOnlyList<Payment> Open => payments.FindAll(static payment => payment.State != PaymentState.Booked);

    /// <summary>Payments that the server may not have saved yet.</summary>
    internal IReadOnlyList<Payment> Unstored => payments;

    public KeyedListenerTable<string> Listeners { get; } = new();

    /// <summary>
    /// The server's cash balance plus the payments that it does not contain yet. After a lost answer it is uncertain which ones it contains. The last
    /// certain balance counts until the request is answered.
    /// </summary>
    internal double Cash => (payments.Exists(IsUnclear) ? certainCash : Player.PPCoin) + payments.Where(IsMissing).Sum(static payment => payment.Cash);

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    /// <summary>
    /// Registers the effect of an order kind. Call this in a feature's <c>AddListeners</c>. The effect runs when the server has processed the order,
    /// even after a restart.
    /// </summary>
    public void OnPaid<T>(OrderKind<T> kind, Action<T> effect) where T : notnull => this.AddListener(kind.Name, order => effect(JsonUtil.FromJson<T>(order!.ToJsonString())!));

    public void OnPaid(OrderKind kind, Action effect) => this.AddListener(kind.Name, effect);

    /// <summary>
    /// Sends a request that costs something, or that can be claimed once, while the player waits. If the answer is lost, the request is sent again
    /// after the next login.
    /// </summary>
    /// <param name="ended">Only informs the player. Gets null, or the reason if nothing has changed. Does not run after a restart.</param>
    /// <param name="brings">The effect of the order, if it changes more than the balances.</param>
    /// <param name="name">Orders with the same name are processed once. If null, only one order with this type of request can be open.</param>
    /// <param name="tellsRefusal">False if <paramref name="ended"/> shows the refusal.</param>
    public void Order(IBookedOnce request, Action<string?>? ended = null, OrderEffect? brings = null, string? name = null, bool tellsRefusal = true)
    {
        var order = Payment.Of(request, name);
        (order.kind, order.order) = (brings?.Kind, brings?.Order);
        var waiting = new Waiting(ended, tellsRefusal);
        if (order.kind != null && !this.HasListener(order.kind))
            throw new InvalidOperationException($"No feature has called OnPaid for orders of the kind {order.kind}.");

        var known = payments.Find(same => !same.isSettled && (name == null ? same.request == order.request : same.name == name));
        if (WeakNetworkCtrl.RequireOnline() && (known == null || name == null))
        {
            // An earlier order of this type may have been charged.
            Refuse(waiting, known == null ? NothingTaken : AwaitedRequest.Offline);
            return;
        }
        if (known == null)
            Save(order);
        else if (name != null && !known.IsAsked)
            (known.body, known.kind, known.order) = (order.body, order.kind, order.order);
        order = known ?? order;
        order.Waiting = waiting;
        AppFacade.ShowWaitingTimeout(WaitingTime, null);
        SendNow(order);
    }

    /// <summary>Pays a reward with this request, now or after the next login.</summary>
    public void Pay(IBookedOnce won) => Pay(Save(Payment.Of(won)));

    /// <summary>Adds a saved reward to its balance. Does nothing if the reward was already paid.</summary>
    public void Pay(Payment won)
    {
        if (won.State != PaymentState.Flying || !payments.Contains(won))
            return;
        if (won.request == null)
        {
            payments.Remove(won);
            Player.diamond += won.diamonds;
            return;
        }
        SendNow(won);
        if (won.Cash != 0)
            ModelDispatcher.Instance.Dispatch(ModelMsg.SpecCoinChanged);
    }

    /// <summary>
    /// Saves a reward together with all changes of the player's record, such as the mark that it was claimed. The reward is paid later by
    /// <see cref="Pay(Payment)"/>.
    /// </summary>
    public Payment Save(Payment won)
    {
        Add(won);
        Player.Commit();
        return won;
    }

    /// <summary>Adds a reward that is saved together with the next board.</summary>
    public Payment Add(Payment won)
    {
        payments.Add(won);
        return won;
    }

    public void Forget(Payment payment) => payments.Remove(payment);

    /// <summary>Restores the payments of the last session. Their requests may have been sent.</summary>
    internal void Restore(List<Payment> left)
    {
        payments = left;
        certainCash = Player.PPCoin;
        foreach (var payment in left)
        {
            EarlierVersions.Complete(payment);
            payment.State = payment.request == null ? PaymentState.Flying : PaymentState.Unclear;
            payment.IsTold = payment.isSettled;
        }
    }

    /// <summary>Removes processed payments. Call this when the server has saved everything that was sent so far.</summary>
    internal void NoteStored() => payments.RemoveAll(static payment => payment.State == PaymentState.Booked && !IsMissing(payment));

    /// <summary>Call this when <see cref="PlayerDataMgr.PPCoin"/> contains the payment of this request.</summary>
    internal void NoteTold(long requestId)
    {
        if (payments.Find(payment => payment.RequestId == requestId && !payment.IsTold) is not { } told)
            return;
        told.IsTold = true;
        certainCash += told.Cash;
    }

    /// <summary>Sends, after a login, all requests that were not sent or not answered.</summary>
    internal void SendDue()
    {
        foreach (var payment in Open.Where(static payment => payment.State != PaymentState.Flying))
            payment.IsQueued = !payment.IsAsked;
        SendQueued();
    }

    internal void PayAll()
    {
        foreach (var payment in Open)
            Pay(payment);
        SendDue();
    }

    private void PayShownBy(BaseUI screen)
    {
        foreach (var won in payments.FindAll(won => won.Screen == screen))
            Pay(won);
    }

    private static bool IsUnclear(Payment payment) => payment is { MayBeBooked: true, IsTold: false, Cash: not 0 };

    /// <summary>
    /// Returns true if the server's balance does not contain the payment yet. A price counts once the server has processed it, a reward once its
    /// animation has ended.
    /// </summary>
    private static bool IsMissing(Payment payment) =>
        payment is { IsTold: false, Cash: not 0 } && (payment.State == PaymentState.Booked || (payment.State != PaymentState.Flying && payment.Cash > 0));

    private void SendNow(Payment payment)
    {
        if (payment.State == PaymentState.Flying)
            payment.State = PaymentState.Due;
        payment.IsQueued = !payment.IsAsked;
        SendQueued();
        if (!NetState.IsOnline)
            HideWaitingFor(payment);
    }

    /// <summary>Sends the oldest queued requests. The others follow when these are answered.</summary>
    private void SendQueued()
    {
        while (NetState.IsOnline && payments.Count(static payment => payment.IsAsked) < MaxAsked && payments.Find(static payment => payment.IsQueued) is { } next)
            _ = Ask(next);
    }

    private async Task Ask(Payment payment)
    {
        payment.IsQueued = false;
        payment.State = payment.MayBeBooked ? PaymentState.AskedAgain : PaymentState.Asked;
        payment.RequestId = WSNetMgr.Instance.PeekNextRequestId;
        try
        {
            Settle(payment, await WSNetMgr.Instance.SendRpcTask(payment.CreateRequest()));
            SendQueued();
        }
        catch (Exception e)
        {
            // The request is cancelled if its answer is lost.
            if (e is not OperationCanceledException)
                LogUtil.LogError(e);
            if (!payment.IsAsked)
                return;
            if (!payments.Exists(IsUnclear))
                certainCash = Player.PPCoin;
            payment.State = PaymentState.Unclear;
            payment.IsQueued = !NetState.IsOnline;
            HideWaitingFor(payment);
        }
    }

    private void Settle(Payment payment, BaseS2CJsonProto answer)
    {
        switch (Judge(payment, answer))
        {
            case Verdict.Open:
                LogUtil.LogErrorFormat("[Payments]{0} {1} stays open: {2}", payment.request, payment.kind, answer.err);
                payment.State = payment.MayBeBooked ? PaymentState.Unclear : PaymentState.Due;
                HideWaitingFor(payment);
                return;
            case Verdict.Booked:
                Book(payment);
                break;
            case Verdict.Refused:
                LogRefusal(payment, answer);
                payments.Remove(payment);
                if (!payment.isSettled)
                    Refuse(payment.Waiting, answer.err!);
                break;
        }
        Player.Commit();
    }

    /// <summary>
    /// Evaluates an answer. After a server error the request stays open, unless the player waits for the first answer. An order also stays open if
    /// its feature is switched off, because its effect could not run.
    /// </summary>
    private Verdict Judge(Payment payment, BaseS2CJsonProto answer)
    {
        if (string.IsNullOrEmpty(answer.err))
            return payment is { isSettled: false, kind: { } kind } && !this.HasListener(kind) ? Verdict.Open : Verdict.Booked;
        return answer.code == RefusalCode.ServerFault && (payment.Waiting == null || payment.MayBeBooked) ? Verdict.Open : Verdict.Refused;
    }

    private void Book(Payment payment)
    {
        var isNew = !payment.isSettled;
        payment.isSettled = true;
        payment.State = PaymentState.Booked;
        if (payments.Count(static other => other.State == PaymentState.Booked) > MaxBooked)
            payments.Remove(payments.Find(static other => other.State == PaymentState.Booked)!);
        if (payment.Cash != 0)
            ModelDispatcher.Instance.Dispatch(ModelMsg.SpecCoinChanged);
        if (isNew && payment.kind is { } kind)
            GameRun.Current.Guard(() => Listeners.Dispatch(kind, payment.order), nameof(Payments));
        End(payment.Waiting, null);
    }

    /// <summary>Logs a refusal. It is an error only if the player has not caused it, for example by a wrong code.</summary>
    private static void LogRefusal(Payment payment, BaseS2CJsonProto answer)
    {
        var refusal = $"[Payments]{payment.request} refused: {answer.err}";
        if (payment.Waiting != null && answer.code != RefusalCode.ServerFault)
            LogUtil.LogNotice(refusal);
        else
            LogUtil.LogError(refusal);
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
