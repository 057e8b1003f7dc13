using System.Runtime.CompilerServices;

namespace Quillmoor;

/// <summary>Sends a request and shows the waiting sign until the answer arrives.</summary>
public static class AwaitedRequest
{
    private const double WaitingTime = 5;
    private const int Accepted = 200;
    internal const string Offline = "No connection";
    private const string Failed = "Failed";

    /// <param name="getStatus">Reads the status from an answer without an error. Only status 200 means accepted.</param>
    /// <param name="ended">
    /// Receives the accepted answer, or null if the server refused. Not called if the answer is lost or unclear, so that the player can try again.
    /// </param>
    public static void Send<T>(BaseC2SJsonProto request, Func<T, int?> getStatus, Action<T?> ended) where T : BaseS2CJsonProto
    {
        if (IsPossible())
            _ = Wait(request, getStatus, ended);
    }

    [OverloadResolutionPriority(1), Obsolete("A request that pays or takes something goes through Payments.Order.", error: true)]
    public static void Send<T>(IBookedOnce request, Func<T, int?> getStatus, Action<T?> ended) where T : BaseS2CJsonProto => throw new NotSupportedException();

    /// <summary>Returns false and shows a toast if the game is offline. Call this before a step that leads to a request, such as a video.</summary>
    public static bool IsPossible()
    {
        if (!WeakNetworkCtrl.RequireOnline())
            return true;
        Tell(Offline);
        return false;
    }

    private static async Task Wait<T>(BaseC2SJsonProto request, Func<T, int?> getStatus, Action<T?> ended) where T : BaseS2CJsonProto
    {
        AppFacade.ShowWaitingTimeout(WaitingTime, null);
        T? answer = null;
        try
        {
            answer = await WSNetMgr.Instance.SendRpcTask(request) as T;
        }
        catch (OperationCanceledException)
        {
            // The connection was lost before the answer arrived.
        }
        AppFacade.HideWaiting();
        GameRun.Current.Guard(() => End(answer, getStatus, ended), nameof(AwaitedRequest));
    }

    private static void End<T>(T? answer, Func<T, int?> getStatus, Action<T?> ended) where T : BaseS2CJsonProto
    {
        var isAccepted = answer != null && string.IsNullOrEmpty(answer.err) && getStatus(answer) == Accepted;
        if (!isAccepted)
            Tell(answer?.err is { Length: > 0 } refusal ? refusal : NetState.IsOnline ? Failed : Offline);
        if (isAccepted || !string.IsNullOrEmpty(answer?.err))
            ended(isAccepted ? answer : null);
    }

    private static void Tell(string text) => CommonUtil.Instance.ShowTips(LangueText.GetText(text));
}
