namespace Quillmoor;

/// <summary>
/// What the player has won or ordered, from that moment until the balance has it. The list is kept on this device, so that neither the end of
/// the game nor that of the connection or the server loses a payment or makes it twice.
/// </summary>
public sealed class Payments : Singleton<Payments>
{
    /// <summary>The server's word for a fault of its own, after which nothing is booked.</summary>
    private const string ServerFault = "Server error";

    private List<Payment> open = [];

    public IReadOnlyList<Payment> Open => open;

    private static PlayerDataMgr Player => PlayerDataMgr.Instance;

    /// <summary>It waits for its balance or for the server's answer.</summary>
    public bool IsOpen(string name) => open.Exists(payment => payment.name == name);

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

    /// <summary>Asks the server for something that costs. What the player gets for it is stored together with the end of the payment.</summary>
    /// <param name="settled">Hears null, or why nothing has changed.</param>
    public void Order(Payment order, Action<string?> settled)
    {
        order = open.Find(same => same.name == order.name) ?? order;
        order.Settled = settled;
        if (!open.Contains(order))
            Note(order);
        order.IsDue = true;
        Send(order);
    }

    /// <summary>Takes over what the last run has left.</summary>
    internal void Restore(List<Payment> left) => open = left;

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
            var answer = await WSNetMgr.Instance.SendRpcTask(payment.CreateRequest());
            Settle(payment, answer.err);
        }
        catch (OperationCanceledException)
        {
            // The balance shown meanwhile is the server's, without what it has not heard of.
            ModelDispatcher.Instance.Dispatch(ModelMsg.SpecCoinChanged);
        }
        finally
        {
            payment.IsAsked = false;
        }
    }

    private void Settle(Payment payment, string? refusal)
    {
        if (refusal == ServerFault && payment is { order: null, Settled: null })
            return;
        open.Remove(payment);
        if (string.IsNullOrEmpty(refusal))
            refusal = null;
        else
            Refuse(payment, refusal);
        if (payment.Settled is { } settled)
            GameRun.Current.Guard(() => settled(refusal), nameof(Payments));
        else if (payment.order is { } order && refusal == null)
            CtrlDispatcher.Instance.Dispatch(CtrlMsg.OrderResumed, order);
        Player.Commit();
    }

    private static void Refuse(Payment payment, string refusal)
    {
        LogUtil.LogErrorFormat("[Payments]{0} refused: {1}", payment.request, refusal);
        if (payment.TellsRefusal)
            CommonUtil.Instance.ShowTips(LangueText.GetText(refusal));
        ModelDispatcher.Instance.Dispatch(ModelMsg.SpecCoinChanged);
    }
}
