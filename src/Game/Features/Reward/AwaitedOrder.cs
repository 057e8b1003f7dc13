namespace Quillmoor;

/// <summary>Asks the server for something that counts once, while the player waits for the answer.</summary>
public static class AwaitedOrder
{
    private const double WaitingTime = 5;

    /// <summary>The player is told when the server is not there.</summary>
    public static bool IsPossible()
    {
        if (!WeakNetworkCtrl.RequireOnline())
            return true;
        CommonUtil.Instance.ShowTips(LangueText.GetText("Failed"));
        return false;
    }

    /// <summary>One of each kind at a time. Its answer counts even if the connection, or the player, has to come back for it.</summary>
    /// <param name="ended">Hears null, or why the server refuses.</param>
    /// <param name="tellsRefusal">False where the caller shows the refusal.</param>
    public static void Send(BaseC2SJsonProto request, Action<string?>? ended = null, bool tellsRefusal = true)
    {
        if (Payments.Instance.Open.Any(open => open.request == request.type))
            return;
        AppFacade.ShowWaitingTimeout(WaitingTime, null);
        AppDispatcher.Instance.AddOnceListener(AppMsg.NetClosed, AppFacade.HideWaiting);
        var payment = Payment.Of(request);
        payment.TellsRefusal = tellsRefusal;
        Payments.Instance.Order(payment, refusal =>
        {
            AppFacade.HideWaiting();
            ended?.Invoke(refusal);
        });
    }
}
